#include "../view/menu_fight.h"
#include "data/economy/rewards.h"
#include "data/enums/chest_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/enums/task_panel_item_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/screens/canvas.h"
#include "engine/screens/smart_text.h"
#include "engine/system/log.h"
#include "player/commands/rank_up.h"
#include "player/commands/rewards.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/feature_locker.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/profile/ranks.h"
#include "ui/ceremonies/game_bonus.h"
#include "ui/ceremonies/reward_ceremony_menu.h"
#include "ui/ceremonies/reward_wheel.h"
#include "ui/hud/side_menu.h"
#include "ui/menus/menu_texts.h"
#include "ui/menus/tooltip.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/popups.h"
#include "ui/widgets/monster_visuals.h"

namespace {
using namespace GameLogic;
using data::ResourceType, data::MenuType;

struct CeremonyTest : testing::Test, MenuFight {
  CeremonyTest() { gameplayEvents().GameplayStarted(&dungeon); }
  PlayerView::RewardCeremonyMenu& open(std::vector<Reward> rewards) {
    PlayerView::openMenuWhenFree(PlayerView::menus::Rewards{
        .rewards = std::move(rewards), .words = App::ConfigUi::CeremonyEntries::BOSS_VICTORY});
    until([this] { return menus->IsInMenu() && !menus->InTransition(); });
    return *menus->topmostActiveMenu()->object().findWithin<PlayerView::RewardCeremonyMenu>();
  }
  // Waits until the player can take the next prize.
  void awaitPrize(PlayerView::RewardCeremonyMenu& ceremony) {
    until([&] { return ceremony.Hint->object().isSwitchedOn(); });
  }
  void takeFrom(PlayerView::RewardCeremonyMenu& ceremony) {
    ceremony.OnTap();
    frames(3);
  }
  double owned(ResourceType type) { return player.wallet.getResourceAmount(type); }
};

Reward bag(std::initializer_list<std::pair<ResourceType, double>> content,
           data::ChestType chest = data::ChestType::Boss) {
  Reward reward(chest, data::RewardType::Default);
  for (auto [type, amount] : content) reward.addResourceDrop(type, amount);
  return reward;
}
}  // namespace

TEST_F(CeremonyTest, ATapShowsAPrizeAtOnceAndTheNextOneTakesIt) {
  const double coins = owned(ResourceType::Coin), gems = owned(ResourceType::Diamond);
  auto& ceremony = open({bag({{ResourceType::Coin, 500}}), bag({{ResourceType::Diamond, 3}})});
  EXPECT_TRUE(ceremony.ChestsRemaining->isSwitchedOn());
  ceremony.OnTap();
  frames(2);
  EXPECT_TRUE(ceremony.Hint->object().isSwitchedOn());
  EXPECT_EQ(ceremony.Chest->QuantityText->text, "+500");
  EXPECT_EQ(ceremony.Chest->Name->text, "") << "the name is in the text above already";
  frames(1200);
  EXPECT_EQ(ceremony.Chest->QuantityText->text, "+500") << "the prize stays until the player taps";
  EXPECT_EQ(owned(ResourceType::Coin), coins);
  takeFrom(ceremony);
  EXPECT_EQ(owned(ResourceType::Coin), coins + 500);
  awaitPrize(ceremony);
  EXPECT_EQ(ceremony.Chest->QuantityText->text, "+3");
  EXPECT_FALSE(ceremony.ChestsRemaining->isSwitchedOn());
  EXPECT_EQ(owned(ResourceType::Diamond), gems);
  takeFrom(ceremony);
  until([this] { return !menus->IsInMenu(); });
  settled();
  EXPECT_EQ(owned(ResourceType::Diamond), gems + 3);
}

TEST_F(CeremonyTest, TheWheelStopsWithAPrizeInTheMiddle) {
  PlayerView::openMenuWhenFree(PlayerView::menus::RewardWheel{});
  until([this] { return menus->IsInMenu() && !menus->InTransition(); });
  auto& wheel = *menus->topmostActiveMenu()->object().findWithin<PlayerView::RewardWheelCeremonyMenu>();
  wheel.spin();
  frames(100);
  EXPECT_EQ(wheel.velocity(), PlayerView::RewardWheelCeremonyMenu::speed);
  wheel.onRewardWheelStopButtonClicked();
  until([&] { return wheel.velocity() == 0; });
  const auto& cells = wheel.RewardWheelCellRoot->children();
  EXPECT_TRUE(std::ranges::any_of(cells, [](auto& cell) { return std::abs(cell->rect->aside.x) < 30; }));
  until([this] { return !menus->IsInMenu(); });
}

TEST_F(CeremonyTest, AChestPaysItsRewardOnce) {
  const double gems = owned(ResourceType::Diamond);
  PlayerView::openMenuWhenFree(PlayerView::menus::RewardWheel{.reward = bag({{ResourceType::Diamond, 3}})});
  until([this] { return menus->IsInMenu() && !menus->InTransition(); });
  auto& chest = *menus->topmostActiveMenu()->object().findWithin<PlayerView::RewardWheelCeremonyMenu>();
  for (int taps = 0; taps < 2; ++taps) chest.onChestOpenButtonClicked();
  until([this] { return !menus->IsInMenu(); });
  EXPECT_EQ(owned(ResourceType::Diamond), gems + 3);
}

TEST_F(CeremonyTest, NewPrizesWaitForTheEndOfACeremony) {
  auto& ceremony = open({bag({{ResourceType::Diamond, 3}})});
  menus->start(PlayerView::showAboveUntilClosed(
      PlayerView::menus::Rewards{.rewards = {bag({{ResourceType::Coin, 500}})}, .granted = true}));
  awaitPrize(ceremony);
  EXPECT_EQ(ceremony.Chest->QuantityText->text, "+3");
  takeFrom(ceremony);
  awaitPrize(ceremony);
  EXPECT_EQ(ceremony.Chest->QuantityText->text, "+500");
  takeFrom(ceremony);
  until([this] { return !menus->IsInMenu(); });
  settled();
}

TEST_F(CeremonyTest, ABoughtPackOfGemsIsShownAsAPack) {
  Reward gems = bag({{ResourceType::Diamond, 300}, {ResourceType::Coin, 5}});
  gems.PremiumPackId = "PremiumPack5";
  const auto prizes = PlayerView::CreateVisualInformationList(gems);
  ASSERT_EQ(prizes.size(), 2u);
  EXPECT_EQ(prizes[0].art->LargeSprite, "gems-cart");
  EXPECT_EQ(data::nameOfSound(prizes[0].fanfare), "SfxUi_RewardPC05");
  EXPECT_EQ(prizes[1].fanfare, data::AudioSourceType{});
}

TEST_F(CeremonyTest, CoinsWonDuringAHuntArePaidInTheStory) {
  data::localisation().Initialise("English");
  player.EventIdForProfileData = 1;
  const double coins = owned(ResourceType::Coin);
  Reward letter = bag({{ResourceType::Coin, 500}, {ResourceType::Diamond, 3}});
  letter.RewardSource = data::RewardSourceType::Inbox;
  auto& ceremony = open(CmdGrantAndListRewards({letter}, {}));
  awaitPrize(ceremony);
  EXPECT_EQ(ceremony.Subheader->text, data::L("REWARD_WAITS_IN_CITY"));
  takeFrom(ceremony);
  awaitPrize(ceremony);
  EXPECT_NE(ceremony.Subheader->text, data::L("REWARD_WAITS_IN_CITY")) << "gems are paid during a hunt too";
  takeFrom(ceremony);
  EXPECT_EQ(owned(ResourceType::Coin), coins);
}

TEST_F(CeremonyTest, ExperienceFillsTheBarOfTheRank) {
  const int rank = player.progress.Rank;
  const double enough = xpCostOfNextRank(player);
  auto& ceremony = open({bag({{ResourceType::Xp, enough + 1}})});
  ceremony.OnTap();  // skips the animation of the bar
  frames(60);
  EXPECT_EQ(ceremony.m_renownReward->m_monsterLevelText->text, std::to_string(rank + 1));
  EXPECT_EQ(ceremony.m_renownReward->m_gainedXPText->object().rect->alpha, 1)
      << "the tap came before the number had appeared";
  EXPECT_EQ(player.progress.Rank, rank);
  menus->instantCloseAllMenus();
  frames(3);
  EXPECT_EQ(owned(ResourceType::Xp), enough + 1) << "a closed ceremony still pays its prizes";
}

TEST_F(CeremonyTest, PartsAreCountedTowardsTheirMonster) {
  Reward parts(data::ChestType::Gacha, data::RewardType::AutoCraftedMaterial);
  parts.addMonsterEvoMaterialDrop("dragon", data::EvoMaterialType::Rare, 4);
  parts.AutocraftedMaterialsTotalEarned = 12;
  auto& ceremony = open({parts});
  awaitPrize(ceremony);
  EXPECT_EQ(ceremony.Chest->QuantityText->text, "+4");
  EXPECT_EQ(ceremony.Chest->Name->text, PlayerView::MonsterVisualUtils::GetMonsterNameFromID("dragon"))
      << "the name is that of the monster";
  frames(120);
  EXPECT_EQ(ceremony.Chest->QuantityText->text, "12/" + std::to_string(MonsterUtils::GetSummoningCost()));
}

TEST_F(CeremonyTest, AnAchievementShowsItsName) {
  data::localisation().Initialise("English");
  player.progress.CumulativeHeroStats->MonstersKilled = 1000;
  auto& panel = *View::DungeonHud->TaskPanel;
  panel.RefreshTaskPanelAchievements();
  frames(80);
  EXPECT_TRUE(panel.holds(data::TaskPanelItemType::AchievementTask));
  PlayerView::openMenuWhenFree(PlayerView::menus::Info{}), settled();
  menus->closeMenu(PlayerView::menus::Info{}.menu, false);
  ASSERT_TRUE(menus->InTransition()) << "a menu must still be closing here";
  panel.OnItemClicked(data::TaskPanelItemType::AchievementTask);
  settled();
  const auto& ceremony = *menus->topmostActiveMenu()->object().findWithin<PlayerView::RewardCeremonyMenu>();
  EXPECT_EQ(ceremony.Title->text, data::L("ACHIEVEMENT_KILL_ENEMIES_TITLE"));
  EXPECT_TRUE(ceremony.Header->text.find("1,000") != std::string::npos) << ceremony.Header->text;
}

TEST_F(CeremonyTest, AMenuThatHidesTheFightHidesTheHud) {
  const Canvas& hud = *View::DungeonHud->object().findHere<Canvas>();
  for (const bool hidesFight : {false, true}) {
    PlayerView::openMenuWhenFree(PlayerView::menus::Info{}), settled();
    EXPECT_EQ(hud.shown(), !hidesFight);
    menus->topmostActiveMenu()->hidesFight = true;
    menus->instantCloseAllMenus(), settled();
    EXPECT_TRUE(hud.shown());
  }
}

TEST_F(CeremonyTest, TipsContainThePlayersStatistics) {
  GameLogic::HeroStats stats;
  const auto tip = [](const char* key, const char* coins) {
    std::string text = data::L(key);
    data::replaceAll(text, "$CoinsEarned$", data::L("HEROSTATS_COINS_EARNED"));
    data::replaceAll(text, "$CoinsEarned_Value$", coins);
    return text;
  };
  EXPECT_EQ(PlayerView::MenuHelpers::GetFormattedTip("TIP_001", stats), "")
      << "without a value there is no tip";
  stats.CoinsEarned = 70;
  EXPECT_EQ(PlayerView::MenuHelpers::GetFormattedTip("TIP_001", stats), tip("TIP_001", "70"));
  EXPECT_EQ(PlayerView::MenuHelpers::GetFormattedTip("TIP_013", stats), tip("TIP_013", "70"));
  EXPECT_EQ(PlayerView::MenuHelpers::GetFormattedTip("TIP_033", stats), "")
      << "a tip without a statistic is empty";

  std::string missing;
  const Token ear = listenToLog([&](const LogLine& line) { missing += line.text + '\n'; });
  for (const char* tip : {"TIP_030", "TIP_031", "TIP_032"})
    PlayerView::MenuHelpers::GetFormattedTip(tip, stats);
  EXPECT_EQ(missing, "") << "each tip must name a field of the statistics";
}

TEST_F(CeremonyTest, AGiftOfCoinsIsPaidHoweverItIsClosed) {
  monster("dino");  // the size of the gift depends on the monster that fights, so there must be one
  const double before = owned(ResourceType::Coin);
  PlayerView::openGameBonusPopup(data::AdCategory::CoinBonus, "", "");
  settled();
  const auto menu = menus->topmostActiveMenu();
  ASSERT_TRUE(menu);
  const double gift = Reward(*tableRow<data::RewardsDatabase>("gameplay_gift_reward_soft_currency"))
                          .total(ResourceType::Coin);
  EXPECT_TRUE(menu->ConsumeBackButton());
  EXPECT_TRUE(menu->ConsumeBackButton()) << "impatiently";
  until([this] { return !menus->IsInMenu(); });
  settled();
  EXPECT_EQ(owned(ResourceType::Coin), before + gift);
}

TEST_F(CeremonyTest, ALockedFeatureSaysWhenItOpens) {
  Binder::FeatureLocker = std::make_shared<FeatureLocker>();
  Binder::FeatureLocker->UnlockDistricts[data::FeatureType::Campaign] = 6;
  View::DungeonHud->m_prestigeButton->findHere<PlayerView::MenuDoor>()->refresh();
  View::DungeonHud->m_prestigeButton->findHere<Button>()->handleClick();
  settled();
  ASSERT_EQ(menus->topmostActiveMenuType(), MenuType::TooltipMenu);
  const auto& words = *menus->topmostActiveMenu()->object().findWithin<PlayerView::InfoTooltip>();
  EXPECT_TRUE(words.Text->text.ends_with(data::L("CLOSED_DOOR_OPENS", 7))) << words.Text->text;

  gameplayEvents().RoomCompleted(room);
  until([this] { return !menus->IsInMenu(); });
  settled();

  player.EventIdForProfileData = 1;
  EXPECT_TRUE(View::DungeonHud->m_prestigeButton->findHere<PlayerView::MenuDoor>()->isAvailable())
      << "during a hunt the button is open, because it leads back";
  Binder::FeatureLocker = {};
}
