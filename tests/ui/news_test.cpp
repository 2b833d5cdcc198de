#include "../view/menu_fight.h"
#include "core/numbers/hash.h"
#include "data/characters/monsters.h"
#include "data/economy/costs.h"
#include "data/economy/missions.h"
#include "data/economy/rewards.h"
#include "data/economy/squad.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/resources.h"
#include "engine/device/application.h"
#include "engine/formats/utf8.h"
#include "engine/screens/canvas.h"
#include "fight/events/flow_events.h"
#include "fight/squad/squad_strength.h"
#include "platform/device/notifications.h"
#include "platform/storage/key_value_storage.h"
#include "player/commands/rank_up.h"
#include "player/commands/resources.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/gameplay_holds.h"
#include "player/missions/missions.h"
#include "player/monsters/monster_utils.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/feature_locker.h"
#include "player/profile/gates.h"
#include "player/profile/hero_stats.h"
#include "player/tables/database.h"
#include "screens/store/store_badges.h"
#include "ui/news/announcement_system.h"
#include "ui/news/deep_links.h"
#include "ui/openings/popups.h"
#include "ui/stage/stage_screen.h"
#include "ui/widgets/super_button.h"

namespace {
using namespace GameLogic;
using namespace PlayerView::BadgeIDs;
using enum PlayerView::BadgeTypes;
using PlayerView::BadgeState;

struct BadgeTest : testing::Test, MenuFight {
  PlayerView::BadgeSystem& badges = make<PlayerView::BadgeSystem>();

  BadgeTest() {
    platform::KeyValueStorage::Instance().Clear();
    View::System<PlayerView::BadgeSystem> = badges;
    PlayerView::makeBadgeRules(object());
  }
  BadgeState& badge(std::string_view id) { return badges.GetBadgeState(id); }
};
}  // namespace

TEST_F(BadgeTest, ALessImportantBadgeDoesNotReplaceAnother) {
  BadgeState& store = badge(HUD_STORE_BADGE_ID);
  int told = 0;
  const auto hear = badges.BadgeStateUpdated.connect([&](const BadgeState&) { ++told; });
  badges.SetBadgeState(store, {Custom, "UI_BADGE_NEW", 2});
  badges.SetBadgeState(store, {Custom, "UI_BADGE_FREE_GIFT", 2});
  EXPECT_EQ(told, 1) << "a badge of the same kind only changes its text";
  badges.SetBadgeState(store, {New, "", 1});
  EXPECT_EQ(store.BadgeType, Custom);
  badges.SetBadgeState(store, {None});
  EXPECT_TRUE(store.IsNone());

  badges.SetBadgeState(store, {.type = Custom, .text = "UI_BADGE_NEW", .seen = true});
  store.SaveState();
  const BadgeState saved = PlayerView::GetBadgeFromHashCode(1256326098);
  EXPECT_EQ(saved.BadgeType, Custom);
  EXPECT_EQ(saved.Text, "UI_BADGE_NEW");
  EXPECT_TRUE(saved.Seen);
}

TEST_F(BadgeTest, AButtonShowsTheFirstOfItsBadges) {
  SceneObject& screen = scene.root().addChild("Screen");
  screen.add<Canvas>();
  auto& button = *resources().instantiate("UI/SuperButton", screen)->findHere<PlayerView::SuperButton>();
  auto& worn = button.object().add<PlayerView::ZQTBadge>();
  worn.ids = {"HUD/Missions", "HUD/Monsters"};
  badges.SetBadgeState(badge(HUD_MONSTERS_BADGE_ID), {Tick});
  EXPECT_EQ(button.m_badgeType, Tick);
  badges.SetBadgeState(badge(HUD_MISSIONS_BADGE_ID), {Exclaimation});
  EXPECT_EQ(button.m_badgeType, Exclaimation);
  badges.EnableBadging(false);
  EXPECT_EQ(button.m_badgeType, None);
  badges.EnableBadging(true);
  EXPECT_EQ(button.m_badgeType, Exclaimation);
  badges.SetBadgeState(badge(HUD_MISSIONS_BADGE_ID), {Custom, "UI_BADGE_FREE_GIFT", 1});
  data::localisation().Initialise("French");
  EXPECT_EQ(button.m_badgeText, data::L("UI_BADGE_FREE_GIFT"));
  data::localisation().Initialise("English");
  EXPECT_EQ(button.m_badgeText, data::L("UI_BADGE_FREE_GIFT"));
}

TEST_F(BadgeTest, OfTheCollectionTellsOfANewMonsterBeforeAnEvolution) {
  for (const auto& [id, steps] : {std::pair("moth", 0), {"rabbit", 1}}) {
    auto& monster = player.collection.MonsterCollection.emplace_back(*tableRow<data::MonsterDatabase>(id));
    monster.SetEvoEnhancementLevel(steps);
  }
  gameplayEvents().GameStateInitialized();
  EXPECT_TRUE(badge(HUD_MONSTERS_BADGE_ID).IsNone());
  CmdGainEvoMaterials("rabbit", data::EvoMaterialType::Common, 100);
  EXPECT_EQ(badge(HUD_MONSTERS_BADGE_ID).BadgeType, Tick);
  CmdGainEvoMaterials("moth", data::EvoMaterialType::Common, MonsterUtils::GetSummoningCost());
  EXPECT_EQ(badge(HUD_MONSTERS_BADGE_ID).BadgeType, Exclaimation);
}

TEST_F(BadgeTest, TheSquadHasABadgeWhenTheNextLevelOrAPerkCanBeBought) {
  const double cost = player.squad.Stats.CostToLevelUp(data::BaseStat::AttackDamage, 1);
  gameplayEvents().GameStateInitialized();
  EXPECT_TRUE(badge(HUD_SQUAD_BUFFS_BADGE_ID).IsNone());
  CmdGainResources(data::ResourceType::Coin, std::ceil(cost));
  EXPECT_EQ(badge(HUD_SQUAD_BUFFS_BADGE_ID).BadgeType, Tick);
  EXPECT_EQ(badge(SQUAD_BUFFS_TAB_ATTACK_BADGE_ID).BadgeType, Tick);
  CmdGainResources(data::ResourceType::Coin, -1);
  EXPECT_TRUE(badge(HUD_SQUAD_BUFFS_BADGE_ID).IsNone());

  const auto& perk = *database<data::SquadStatUpgradeDatabase>().GetAllForStatType(
      data::SquadUpgradeStatType::SkillDamage)[0];
  const int price = tableRow<data::CostDatabase>(perk.m_unlockCostId)->m_currencySquadPerks;
  CmdGainResources(data::ResourceType::Perk, price);
  EXPECT_TRUE(badge(SQUAD_BUFFS_TAB_SKILL_BADGE_ID).IsNone()) << "no perk is unlocked yet";
  player.squad.Stats.SetStatLevel(data::BaseStat::SkillDamage, perk.m_unlockLevelStory - 1);
  gameplayEvents().GameStateInitialized();
  EXPECT_EQ(badge(SQUAD_BUFFS_TAB_SKILL_BADGE_ID).BadgeType, Tick);
  CmdGainResources(data::ResourceType::Perk, -1);
  EXPECT_TRUE(badge(SQUAD_BUFFS_TAB_SKILL_BADGE_ID).IsNone());

  CmdGainResources(data::ResourceType::Perk, 1);
  PlayerView::viewEvents().MenuContentTabOpened(data::MenuContentType::SquadBuffsContent, 0, 1);
  CmdGainResources(data::ResourceType::Perk, 1);
  EXPECT_TRUE(badge(SQUAD_BUFFS_TAB_SKILL_BADGE_ID).IsNone()) << "a seen badge does not come back";
  for (const int energy : {-price, price}) CmdGainResources(data::ResourceType::Perk, energy);
  EXPECT_EQ(badge(SQUAD_BUFFS_TAB_SKILL_BADGE_ID).BadgeType, Tick) << "until the player could not pay";
}

TEST_F(BadgeTest, ABadgeDisappearsWhenNothingCanBeBought) {
  gameplayEvents().GameStateInitialized();
  const auto& stats = player.squad.Stats;
  const auto price = [&] {
    return stats.CostToLevelUp(data::BaseStat::AttackDamage,
                               stats.GetStatLevel(data::BaseStat::AttackDamage) + 1);
  };
  CmdGainResources(data::ResourceType::Coin, 2 * price());
  EXPECT_EQ(badge(SQUAD_BUFFS_TAB_ATTACK_BADGE_ID).BadgeType, Tick);
  CmdRankUpSquadStats(data::BaseStat::AttackDamage);
  ASSERT_LT(player.wallet.getResourceAmount(data::ResourceType::Coin), price());
  EXPECT_TRUE(badge(SQUAD_BUFFS_TAB_ATTACK_BADGE_ID).IsNone());

  GenerateNewPrestigeBuffOffers(player);
  CmdGainResources(data::ResourceType::PrestigeCurrency, 1000);
  PlayerView::viewEvents().MenuChanged({}, {.menu = data::MenuType::Story});
  EXPECT_EQ(badge(PRESTIGE_BOOSTS_TAB_BADGE_ID).BadgeType, Tick);
  for (const int spent : {-1, -999}) CmdGainResources(data::ResourceType::PrestigeCurrency, spent);
  EXPECT_TRUE(badge(PRESTIGE_BOOSTS_TAB_BADGE_ID).IsNone());
  EXPECT_TRUE(badge(HUD_PRESTIGE_BADGE_ID).IsNone());
}

TEST_F(BadgeTest, TheStoreHasABadgeWhenASummonBecomesFree) {
  gameplayEvents().GameStateInitialized();
  player.progress.CompletedTutorials = {"Gacha 3"};
  player.shop.NextGachaTimeStamp = 1e12;
  frames(2);
  EXPECT_TRUE(badge(HUD_STORE_BADGE_ID).IsNone());
  player.shop.NextGachaTimeStamp = -1;  // so that the free summon is available
  frames(2);
  EXPECT_EQ(badge(HUD_STORE_BADGE_ID).Text, "UI_BADGE_FREE_SUMMON");
}

TEST_F(BadgeTest, NewGoodsGiveTheStoreABadgeUntilTheyAreSeen) {
  using data::MenuContentType, data::MenuType;
  gameplayEvents().GameStateInitialized();
  player.shop.FOMOState.StoreItems.emplace_back();
  player.shop.FOMOState.NextRefreshTimeStamp = 77;
  View::System<PlayerView::StoreBadges>->RefreshHUDStoreBadge();
  EXPECT_EQ(badge(HUD_STORE_BADGE_ID).BadgeType, New);
  const PlayerView::MenuPlace store{MenuType::ThinPopupMenu, MenuContentType::VendorPopupContent, 0};
  PlayerView::viewEvents().MenuChanged({}, store);
  EXPECT_TRUE(badge(HUD_STORE_BADGE_ID).IsNone());
  PlayerView::viewEvents().MenuChanged(store, {});
  EXPECT_TRUE(badge(HUD_STORE_BADGE_ID).IsNone()) << "goods that were seen give no badge";
  player.shop.FOMOState.NextRefreshTimeStamp = 78;
  frames(2);
  EXPECT_EQ(badge(HUD_STORE_BADGE_ID).BadgeType, New);
}

TEST_F(BadgeTest, UnclaimedPresentsGiveTheRoadMapABadge) {
  const auto isMarked = [&] {
    shopEvents().ClaimedRoadMapGiftsUpdated();
    return !badge(HUD_ROAD_BADGE_ID).IsNone();
  };
  // The player has passed two presents on the road map. They give a badge only after the lesson "Road".
  const auto& presents = database<data::OneOffRewardDatabase>().Definitions();
  player.progress.CumulativeHeroStats->HighestFloor =
      presents[0].m_numDistricts + presents[1].m_numDistricts + 1;
  EXPECT_FALSE(isMarked());
  player.progress.CompletedTutorials.push_back("Road");
  player.shop.ClaimedOneTimeOfferRewardIDs = {1};
  EXPECT_TRUE(isMarked());
  player.EventIdForProfileData = 7;
  EXPECT_FALSE(isMarked()) << "during a hunt there is no road";
  player.EventIdForProfileData = 0;
  player.shop.ClaimedOneTimeOfferRewardIDs = {1, 2};
  EXPECT_FALSE(isMarked());
}

TEST_F(BadgeTest, AnnouncementsComeOneByOneWhileTheFightIsQuiet) {
  using PlayerView::News;
  auto& news = make<PlayerView::AnnouncementSystem>();
  std::string told;
  bool earnings = true, conflict = true;
  const auto one = news.addNewsSource(
      News::WelcomeBack, [&] { return earnings; }, [&] { earnings = false, told += "welcome "; });
  auto two = news.addNewsSource(
      News::CloudConflict, [&] { return conflict; }, [&] { conflict = false, told += "conflict "; });
  news.queuePopup("advice", [&] { told += "advice "; });
  news.queuePopup("advice", [&] { told += "advice "; });
  room.CompletionTriggered = true;
  frames(3);
  EXPECT_EQ(told, "");
  EXPECT_TRUE(news.PendingBlockingAnnouncements());
  room.CompletionTriggered = false;
  frames(1);
  EXPECT_EQ(told, "conflict ") << "the most important announcement comes first";
  frames(5);
  EXPECT_EQ(told, "conflict welcome advice ");
  EXPECT_FALSE(news.PendingBlockingAnnouncements());

  two.release();
  conflict = true;
  news.SetDeeplinkAction(PlayerView::DeeplinkAction::ShowMissions);
  room.MainBossSummoned = true;
  frames(2);
  room.MainBossSummoned = false;
  frames(2);
  data::MenuContentType opened{};
  const auto hold =
      PlayerView::viewEvents().MenuShowStarted.connect([&](auto& menu) { opened = menu.content; });
  news.SetDeeplinkAction(PlayerView::DeeplinkAction::ShowGachaStore);
  frames(2);
  EXPECT_EQ(opened, data::MenuContentType::VendorPopupContent);
  frames(20);
  news.SetDeeplinkAction(PlayerView::DeeplinkAction::ShowMissions);
  frames(2);
  View::System<PlayerView::MenuSystem>->instantCloseAllMenus();
  opened = {};
  frames(20);
  EXPECT_EQ(opened, data::MenuContentType::NONE) << "a link behind a menu is dropped";

  GameLogic::Binder::FeatureLocker = std::make_shared<FeatureLocker>();
  // Unlock only the shop itself. The missions and the shop's tab with goods stay locked.
  GameLogic::Binder::FeatureLocker->UnlockFeature(data::FeatureType::Store);
  for (const auto there :
       {PlayerView::DeeplinkAction::ShowMissions, PlayerView::DeeplinkAction::ShowFOMOStore}) {
    news.SetDeeplinkAction(there);
    frames(3);
  }
  GameLogic::Binder::FeatureLocker = {};
  frames(20);
  EXPECT_EQ(opened, data::MenuContentType::NONE) << "a link to a locked feature is dropped";
}

TEST_F(BadgeTest, ALinkThatWasTappedBeforeTheGameStartedOpensItsScreen) {
  View::System<PlayerView::AnnouncementSystem> = make<PlayerView::AnnouncementSystem>();
  make<PlayerView::DeepLinkNotificationsManager>();
  data::MenuContentType opened{};
  const auto hold =
      PlayerView::viewEvents().MenuShowStarted.connect([&](auto& menu) { opened = menu.content; });
  platform::openedLink().open("ironpace://open/GachaStore");
  frames(20);
  EXPECT_EQ(opened, data::MenuContentType::NONE);
  App::Binder::EventBus.OnBootFlowComplete();
  frames(20);
  EXPECT_EQ(opened, data::MenuContentType::VendorPopupContent);
}

TEST_F(BadgeTest, OfflineEarningsAreShownOnce) {
  make<PlayerView::AnnouncementSystem>();
  auto& menus = *View::System<PlayerView::MenuSystem>;
  int shown = 0;
  const auto count = PlayerView::viewEvents().MenuShowStarted.connect(
      [&](auto& menu) { shown += menu.menu == data::MenuType::WelcomeBack; });
  player.shop.UnshownEarnings.NumMinionKills = 5;
  menus.transitionToMenu(data::MenuType::MonsterCollection);
  // The menu with the offline earnings must wait until the player has closed his monster collection.
  menus.waitAndTransitionToNewMenu(data::MenuType::WelcomeBack);
  settled();
  EXPECT_EQ(shown, 0);
  for (int i = 0; i < 3; ++i) {
    menus.returnToPreviousMenu(false);
    settled();
  }
  EXPECT_EQ(shown, 1);
}

TEST_F(BadgeTest, MissionsOpenByThemselvesOnceADay) {
  auto& news = make<PlayerView::AnnouncementSystem>();
  const auto& sets = database<data::MissionSetsDatabase>();
  player.progress.CurrentMissionSet =
      createMissionSet(*player.progress.CumulativeHeroStats, sets.Definitions().back());
  player.progress.CumulativeHeroStats->TotalMissionSetsCompleted = 1;
  clock.utc = 1'800'000'000;
  const auto open = [&] {
    gameplayEvents().GameStateInitialized();
    return news.HasPending(PlayerView::News::Missions);
  };
  EXPECT_TRUE(open());
  news.keepMissionsClosedToday();
  EXPECT_FALSE(open());
  clock.utc += 24 * 60 * 60;
  EXPECT_TRUE(open());
  news.keepMissionsClosedToday();
  clock.utc += 24 * 60 * 60;
  application().paused(true);
  application().paused(false);
  EXPECT_FALSE(news.HasPending(PlayerView::News::Missions)) << "earnings are shown before missions";
  playerEvents().ReturnedToApp();
  EXPECT_TRUE(news.HasPending(PlayerView::News::Missions));
}

TEST_F(BadgeTest, TheFirstDistrictOfACityIsAnnouncedOnce) {
  PlayerView::StageScreen& stage = *resources()
                                        .instantiate("Prefabs/UI/Hud/StageScreen", scene.root())
                                        ->findHere<PlayerView::StageScreen>();
  View::System<PlayerView::StageScreen> = stage;
  make<PlayerView::AnnouncementSystem>();
  gameplayEvents().GameplayStarted(&dungeon);
  const auto& banner = *View::DungeonHud->AnnouncementBanner;
  const auto begin = [&](int floor) {
    dungeon.Floor = floor;
    gameplayEvents().GameplayStateChanged(GameplayState::WAITING, GameplayState::START_CEREMONY_STEP1);
    dungeon.CurrentGameplayState = GameplayState::ACTION;
    frames(3);
    return banner.IsVisible();
  };
  ASSERT_TRUE(begin(0));
  EXPECT_EQ(banner.Text1->text, upperCase(data::L("DISTRICT_NUMBER", 1)));
  EXPECT_EQ(banner.Text2->text, upperCase(PlayerView::nameOfPlace(0)));
  frames(300);
  EXPECT_FALSE(banner.IsVisible());
  EXPECT_FALSE(begin(1)) << "the same city";
}

TEST_F(BadgeTest, AutomaticBossesWaitForABanner) {
  auto& banner = *View::DungeonHud->AnnouncementBanner;
  gameplayEvents().GameplayStarted(&dungeon);
  int hidden = 0;
  const auto hear = flowEvents().AnnouncementBannerHidden.connect([&] { ++hidden; });
  banner.show({.text1 = "Super frenzy", .text2 = "Run!", .slam = true});
  frames(60);
  EXPECT_TRUE(banner.IsVisible());
  EXPECT_TRUE(gameplayHolds().bossMustWait.on());
  frames(150);
  EXPECT_FALSE(banner.IsVisible());
  EXPECT_FALSE(gameplayHolds().bossMustWait.on());
  EXPECT_EQ(hidden, 1);
  banner.show({.text2 = "Again"});
  frames(10);
  banner.SkipBanner();
  frames(20);
  EXPECT_FALSE(banner.IsVisible());
  EXPECT_EQ(hidden, 2);
}
