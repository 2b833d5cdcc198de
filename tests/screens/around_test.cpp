// Tests of several screens, such as those for missions, letters, settings and maps.
#include <set>

#include "../view/menu_fight.h"
#include "core/files/io_util.h"
#include "core/root/binder.h"
#include "data/economy/missions.h"
#include "data/economy/prices.h"
#include "data/economy/rewards.h"
#include "data/economy/squad.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "engine/sound/sound_player.h"
#include "engine/system/preferences.h"
#include "fight/dungeon/dungeon_resources.h"
#include "fight/events/combat_events.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "platform/device/browser.h"
#include "platform/phone/ad_mediation.h"
#include "player/commands/claims.h"
#include "player/commands/resources.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/missions/mission_system.h"
#include "player/missions/missions.h"
#include "player/profile/feature_locker.h"
#include "player/profile/hero_stats.h"
#include "player/time/server_time.h"
#include "screens/adventure/welcome_back_popup.h"
#include "screens/inbox/letters.h"
#include "screens/map/battle_menu.h"
#include "screens/map/dungeon_map.h"
#include "screens/map/road_view.h"
#include "screens/missions/mission_prizes.h"
#include "screens/missions/missions_popup.h"
#include "screens/options/language.h"
#include "screens/options/options.h"
#include "screens/options/settings_page.h"
#include "screens/profile/profile_popups.h"
#include "services/adverts/ads_system.h"
#include "services/adverts/advertising.h"
#include "services/binder.h"
#include "services/inbox/inbox_system.h"
#include "services/offers/offer.h"
#include "services/task_manager.h"
#include "ui/ceremonies/game_bonus.h"
#include "ui/menus/tooltip.h"
#include "ui/news/badge_system.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/monsters.h"
#include "ui/openings/options.h"
#include "ui/openings/profile.h"
#include "ui/openings/story.h"
#include "ui/widgets/icon_with_text.h"
#include "view/audio/sound_settings.h"

namespace PlayerView {
namespace {
using namespace online;
using Services = Service::Binder;

Json newcomer() {
  return Json::Object{
      {"id", 7},
      {"name", ""},
      {"alias", "Quillfen7"},
      {"services", Json::List{Json::Object{{"type", "guid"}, {"id", "secret"}, {"primary", true}}}}};
}

struct MenuScreens : testing::Test, MenuFight {
  bool serverAgrees = true, isSlow = false;
  std::vector<std::function<void()>> late;
  std::map<std::string, Json> platformSays{
      {"/handshake", Json::Object{{"address", "http://server"}}},
      {"/time", Json::Object{{"utc", 5000}}},
      {"/user/login/login",
       Json::Object{{"login", Json::Object{{"user", newcomer()}, {"session_id", "s"}}}}}};
  ConnectionConfig connection = connectionWithNewKeys("http://server");
  Transport transport{[this](const HttpRequest& request, const Reply& reply) {
    const auto asksFor = [&](const char* path) { return request.address.find(path) != std::string::npos; };
    for (auto& [path, answer] : platformSays) {
      if (asksFor(path.c_str()))
        return reply({.status = answer.isNull() ? 500 : 200, .headers = {}, .body = answer.text()});
    }
    const RemoteRewardData gift{.RewardID = "gift", .CurrencyPremium = 20};
    HttpResponse answer{
        .status = 200,
        .headers = {{"Content-Type", std::string(packetContentType)}},
        .body = !serverAgrees ? writePacket(packets::ErrorMessage, {"no", ErrorCode::Unknown})
                : asksFor("claim_mission")
                    ? writePacket(packets::ClaimMissionRewardReward, {.Successful = true, .Rewards = {gift}})
                : asksFor("refresh_missions") ? writePacket(packets::RefreshMissionsRequest,
                                                            {.SetId = "brawler", .RefreshTimeStamp = 1e9})
                : asksFor("inbox/collect")
                    ? writePacket(packets::ClaimInboxReward, {.Successful = true, .Rewards = {gift}})
                : asksFor("ivi/claim") ? writePacket(packets::ClaimIVIRequest, {})
                : asksFor("oor/claim")
                    ? writePacket(packets::ClaimedOneOffReward, {.Successful = true, .Rewards = {gift}})
                    : ""};
    if (isSlow) return late.push_back([reply, answer] { reply(answer); });
    reply(std::move(answer));
  }};
  OnlineServiceManager& servers = OnlineServiceManager::create(scene.root(), transport, connection);
  GameLogic::CharacterInstance& dino = monster("dino");

  MenuScreens() {
    GameLogic::Binder::OnlineServiceManager = &servers;
    GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    Services::TaskManager = make<Service::TaskManager>();
    Services::System<Service::InboxSystem> = make<Service::InboxSystem>();
    data::localisation().Initialise("English");
    bystander();
  }
  ~MenuScreens() override {
    GameLogic::Binder::OnlineServiceManager = {};
    GameLogic::Binder::FeatureLocker = {};
    preferences().removeAll();
    data::localisation().Initialise("English");
  }

  void pass(int count) {
    for (int i = 0; i < count; ++i) transport.update(), frames(1);
  }
  // Delivers the server's answers until no menu opens or closes.
  void settled(std::source_location where = std::source_location::current()) {
    pass(10);
    until([this, areStill = menusAreStill()]() mutable { return transport.update(), areStill(); }, where);
  }
  double gems() { return player.wallet.getResourceAmount(data::ResourceType::Diamond); }
  double coins() { return player.wallet.getResourceAmount(data::ResourceType::Coin); }
  void startVideos() {
    servers.platform.Connect();
    settled();
    servers.platform.users.Login("guid", "secret");
    GameLogic::Binder::TrivaneManager = &servers.platform;
    Services::System<Service::Advertising> = make<Service::Advertising>();
    Services::System<Service::AdsSystem> = make<Service::AdsSystem>();
    settled();
  }
  template <class Screen>
  Screen& open(MenuEntry entry) {
    openAbove(std::move(entry));
    settled();
    return dynamic_cast<Screen&>(*menus->topmostActiveMenu()->activeContentObject());
  }

  GameLogic::MissionSet& today() {
    const auto* row = GameLogic::tableRow<data::MissionSetsDatabase>("first_day");
    player.progress.CurrentMissionSet =
        GameLogic::createMissionSet(*player.progress.CumulativeHeroStats, *row);
    return *player.progress.CurrentMissionSet;
  }
  void post(std::vector<UserMessageData> letters) {
    servers.server.News.RefreshInbox({.UserInbox = std::move(letters)});
    pass(60);
  }
};

UserMessageData letter(int number, UserMessageType type) {
  UserMessageData letter;
  letter.TypedMessageID = number;
  letter.GUID = std::to_string(number);
  letter.MessageType = type;
  letter.Title = "Title " + letter.GUID;
  letter.DeepLinkLocation = MessageDeepLinkLocation::Unknown;
  if (type == UserMessageType::Gift || type == UserMessageType::ExternalLinkAndGift)
    letter.Reward = RemoteRewardData{.RewardID = "gift", .CurrencyPremium = 20};
  return letter;
}

std::vector<std::string> titles(SceneObject& list) {
  std::vector<std::string> titles;
  for (auto& cell : list.findAllWithin<InboxItemCell>()) titles.push_back(cell->m_title->text);
  return titles;
}
}  // namespace

TEST_F(MenuScreens, ACollectedMissionIsPaidOnceAndMovesToTheEnd) {
  auto& missions = today().Instances;
  missions[3].StartValue = -1000;
  auto& popup = open<MissionsPopupContent>(menus::Missions{});
  const auto rows = popup.object().findAllWithin<MissionCell>();
  ASSERT_EQ(rows.size(), 6);
  EXPECT_EQ(rows[0]->Instance(), Ref(&missions[3])) << "the mission with the most progress comes first";
  EXPECT_TRUE(rows[0]->CollectCTAButton->object().active());
  EXPECT_FALSE(rows[1]->CollectCTAButton->object().active());

  serverAgrees = false;
  rows[0]->_OnCollectReward();
  settled();
  serverErrorPopup().Retry();
  settled();
  EXPECT_FALSE(missions[3].RewardClaimed);
  EXPECT_TRUE(rows[0]->CollectCTAButton->interactable)
      << "after a refusal the mission can be collected again";

  serverAgrees = true;
  const double before = gems();
  rows[0]->_OnCollectReward();
  rows[0]->_OnCollectReward();
  settled();
  EXPECT_EQ(gems(), before + 20) << "the reward is paid once, before it is shown";
  menus->returnToPreviousMenu(true);
  // The row of a claimed mission moves down after its checkmark has appeared.
  until([&] { return rows[5]->Instance() == Ref(&missions[3]); });
  EXPECT_TRUE(rows[5]->CompletedCheckmark->active());
  EXPECT_EQ(popup.MainMission->m_rewardsToGoText->text, data::L("MISSIONS_PROGRESS_LEFT", 5));
  EXPECT_EQ(popup.SubtitleText->text, data::L("MISSIONS_ALL_PROGRESS", 6)) << "the main mission counts, too";

  for (auto& mission : missions) mission.RewardClaimed = !mission.IsMainMission();
  pass(1);
  EXPECT_EQ(popup.SubtitleText->text, data::L("MISSIONS_ALL_PROGRESS", 0));
  popup.MainMission->Instance()->RewardClaimed = true;
  pass(1);
  EXPECT_EQ(popup.SubtitleText->text, data::L("MISSIONS_ALL_COMPLETED"));
}

TEST_F(MenuScreens, TheNextMissionCanBeCollectedWhileTheLastOneIsTickedOff) {
  auto& missions = today().Instances;
  missions[2].StartValue = missions[3].StartValue = -1000;
  const auto rows = open<MissionsPopupContent>(menus::Missions{}).object().findAllWithin<MissionCell>();
  const double before = gems();
  for (const size_t row : {0, 1}) {
    rows[row]->_OnCollectReward();
    settled();
    EXPECT_EQ(gems(), before + 20 * double(row + 1)) << "a tap collects one mission";
    const RoutineHandle closes = menus->returnToPreviousMenu(true);
    while (closes.running()) pass(1);
    pass(3);
    EXPECT_TRUE(rows[row]->CompletedCheckmark->active()) << "a collected mission first stays in its place";
  }
  pass(60);
  EXPECT_FALSE(rows[0]->CompletedCheckmark->active()) << "a collected mission moves to the end";
}

TEST_F(MenuScreens, NewMissionsComeOnlyWhileNobodyReadsTheOldOnes) {
  today();
  const std::string& set = player.progress.CurrentMissionSet->Id;
  const auto missions = GameLogic::Binder::MissionSystem;
  open<MissionsPopupContent>(menus::Missions{});
  EXPECT_FALSE(missions->Refresh());
  menus->returnToPreviousMenu(true);
  settled();
  EXPECT_EQ(set, "first_day");
  EXPECT_TRUE(missions->Refresh());
  settled();
  EXPECT_EQ(set, "brawler");
}

// The amount of coins in a gift depends on the active monster. If another monster becomes active, an open
// letter must show the new amount.
TEST_F(MenuScreens, TheCoinsOfAGiftFollowTheActiveMonster) {
  monster("pig");
  const auto page = resources().instantiate("UI/Letters/Letter", scene.root())->findHere<InboxItemCell>();
  auto gift = letter(100, UserMessageType::Gift);
  gift.Reward = RemoteRewardData{.CurrencySquadStatsEnemyCount = 40};
  page->Refresh(gift);
  std::set<std::string> promised;
  for (const size_t fighter : {0, 1}) {
    player.squad.ActiveCharacterIndex = fighter;
    GameLogic::combatEvents().PlayerActiveCharacterSwitched(player.squad.ActiveCharacter());
    pass(2);
    EXPECT_TRUE(page->m_rewardItem->text.ends_with(" Coins")) << page->m_rewardItem->text;
    promised.insert(page->m_rewardItem->text);
  }
  EXPECT_EQ(promised.size(), 2);

  gift.Reward = RemoteRewardData{.CurrencyPremium = 12345};
  page->Refresh(gift);
  EXPECT_EQ(page->m_rewardItem->text, "12,345 Gems");
}

TEST_F(MenuScreens, AVideoPaysItsGiftOrAFewCoinsIfThePlayerLeavesItEarly) {
  startVideos();
  const GameLogic::Reward gift(*GameLogic::tableRow<data::RewardsDatabase>(data::coinGift));
  for (const auto& [watches, paid] :
       {std::pair(true, gift), {false, GameLogic::GameBonusUtils::GetConsolationReward()}}) {
    const double before = coins();
    openGameBonusPopup(data::AdCategory::SingleRewardBonus, gift.RewardID, "");
    settled();
    dynamic_cast<AGameBonusPopupContent&>(*menus->topmostActiveMenu()->activeContentObject()).accept();
    settled();
    platform::clipPlayer().end(watches);
    pass(70);  // the video's screen stays for a second
    settled();
    menus->instantCloseAllMenus();
    settled();
    EXPECT_EQ(coins(), before + paid.total(data::ResourceType::Coin)) << (watches ? "watched" : "left early");
  }
}

TEST_F(MenuScreens, AVideoDoublesTheEarningsIfThePlayerWatchesItToItsEnd) {
  startVideos();
  for (const bool watches : {false, true}) {
    player.shop.UnshownEarnings = {.NumMinionKills = 3, .PassiveCoinReward = 100};
    auto& news = open<WelcomeBackPopup>(menus::WelcomeBack{});
    news.OnGetDoubleEarnings();
    settled();
    platform::clipPlayer().end(watches);
    pass(70);  // the video's screen stays for a second
    settled();
    EXPECT_EQ(menus->IsInMenu(), watches) << "after a video that was left early, the popup closes, too";
    if (watches) EXPECT_TRUE(news.m_rewardQuantity->text.ends_with("+200")) << news.m_rewardQuantity->text;
  }
}

// The player closes the screen before the slow server answers. The reward must be shown all the same.
TEST_F(MenuScreens, ARewardIsShownEvenIfItsScreenHasClosed) {
  const auto expectShown = [&](const char* what, auto collect) {
    SCOPED_TRACE(what);
    isSlow = true;
    collect();
    pass(3);
    menus->returnToPreviousMenu(true);
    settled();
    EXPECT_FALSE(menus->IsInMenu());
    isSlow = false;
    for (auto& answer : std::exchange(late, {})) answer();
    settled();
    EXPECT_TRUE(menus->menuTypeInActiveStack(menus::Rewards::menu));
    menus->returnToPreviousMenu(true);
    settled();
  };
  today().Instances[3].StartValue = -1000;
  auto& popup = open<MissionsPopupContent>(menus::Missions{});
  expectShown("a mission", [&] { popup.object().findAllWithin<MissionCell>()[0]->_OnCollectReward(); });

  player.progress.CumulativeHeroStats->HighestFloor = 1000;
  auto& road = open<MenuContent>(menus::Options{.tab = menus::Options::Player});
  const auto nodes = road.object().findAllWithin<RoadNode>();
  const auto present = std::ranges::find_if(nodes, [](auto& node) {
    return node->m_claimGiftButton->interactable && node->m_claimGiftButtonContainer->active();
  });
  ASSERT_NE(present, nodes.end());
  expectShown("a present", [&] { (*present)->_ClaimGift(); });
}

// Epic parts are broken down first, and then the monster evolves. Each step is a request of its own.
TEST_F(MenuScreens, OneBusyOverlayStaysForAllRequestsOfAnEvolution) {
  GameLogic::CmdGainEvoMaterials("dino", data::EvoMaterialType::Epic, 60);
  isSlow = true;
  openAbove(menus::MonsterProfile{.monster = *dino.MonsterInstanceData, .ShouldAutoEnhance = true});
  pass(60);
  for (int answered = 0; answered < 3; ++answered) {
    ASSERT_EQ(late.size(), 1);
    std::exchange(late, {}).front()();
    pass(3);
    EXPECT_TRUE(busyOverlay().on());
  }
  serverAgrees = isSlow = false;
  for (auto& answer : std::exchange(late, {})) answer();
  for (int i = 0; i < 10; ++i) {
    pass(20);
    if (serverErrorPopup().IsOpen()) serverErrorPopup().Retry();
  }
  EXPECT_FALSE(busyOverlay().on());
  menus->instantCloseAllMenus();
}

TEST_F(MenuScreens, AMissionWithItsOwnTitleShowsItsPrizeUntilItIsDone) {
  auto& missions = today().Instances;
  missions[3].StartValue = -1000;
  const auto cell =
      resources().instantiate("UI/Missions/EventMission", scene.root())->findHere<EventMissionCell>();
  cell->refresh(missions[4], "Parade");
  EXPECT_EQ(cell->Title->text, "PARADE");
  EXPECT_TRUE(cell->RewardsRoot->active());
  EXPECT_EQ(cell->RewardCell->Text->text.substr(0, 1), "x");
  cell->refresh(missions[3], "Parade");
  EXPECT_FALSE(cell->RewardsRoot->active());
  const std::string required = std::to_string(missions[3].Mission->m_requirement);
  EXPECT_EQ(cell->ProgressBarText->text, required + " / " + required)
      << "the progress is not above the requirement";
}

TEST_F(MenuScreens, TheMissionScreenWorksWithoutMissions) {
  auto& popup = open<MissionsPopupContent>(menus::Missions{});
  EXPECT_TRUE(popup.m_noMissions->active());
  auto& missions = today().Instances;
  missions.erase(missions.begin());
  GameLogic::playerEvents().MissionSetStarted();
  pass(2);
  EXPECT_FALSE(popup.m_noMissions->active());
  EXPECT_EQ(popup.object().findAllWithin<MissionCell>().size(), 5);
  EXPECT_EQ(popup.MainMission->m_rewardsToGoText->text, data::L("MISSIONS_PROGRESS_LEFT", 5))
      << "all missions of today count";
  EXPECT_TRUE(popup.MasterCooldownText->text.ends_with("–")) << "there is no time left";
}

TEST_F(MenuScreens, ThePlayerCanCloseTheQuestionForHisName) {
  bool isNamed = false;
  auto& question = open<EnterNamePopupContent>(menus::EnterName{.whenNamed = [&isNamed] { isNamed = true; }});
  EXPECT_FALSE(question.onCloseButtonClicked()) << "the menu closes by its own button";
  App::Binder::BackKey.press();
  settled();
  EXPECT_FALSE(menus->IsInMenu());
  EXPECT_FALSE(isNamed) << "a closed question is no new name";
}

TEST_F(MenuScreens, ALetterHasTheButtonsOfItsKind) {
  using enum UserMessageType;
  struct Case {
    UserMessageType type;
    bool link, collect, dismiss;
    BadgeTypes badge;
  };
  for (auto& [type, link, collect, dismiss, badge] :
       std::vector<Case>{{ExternalLinkAndGift, true, true, false, BadgeTypes::Exclaimation},
                         {Gift, false, true, false, BadgeTypes::Exclaimation},
                         {InfoNoDismiss, false, false, false, BadgeTypes::New},
                         {InfoDismissable, false, false, true, BadgeTypes::New},
                         {SaleLink, true, false, false, BadgeTypes::New},
                         {ExternalLink, true, false, false, BadgeTypes::New}}) {
    SCOPED_TRACE(nameOf(type));
    SceneObject& page = *resources().instantiate("UI/Letters/Letter", scene.root());
    const auto cell = page.findHere<InboxItemCell>();
    cell->Refresh(letter(100 + int(type), type));
    EXPECT_EQ(cell->m_linkButton->object().active(), link);
    EXPECT_EQ(cell->m_collectRewardButton->object().active(), collect);
    EXPECT_EQ(cell->m_dismissButton->object().active(), dismiss);
    if (collect) EXPECT_EQ(cell->m_rewardItem->text, "20 Gems");
    EXPECT_EQ(cell->m_badge->m_newBadge->active(), badge == BadgeTypes::New);
    EXPECT_EQ(cell->m_badge->m_exclamationBadge->active(), badge == BadgeTypes::Exclaimation);
    page.destroyNow();
  }
}

TEST_F(MenuScreens, TheListOfLettersFollowsTheInbox) {
  using enum UserMessageType;
  auto read = letter(4, Gift), runsOut = letter(3, InfoNoDismiss);
  read.IsRead = true;
  runsOut.ExpiryTime = GameLogic::serverTime() + 60;
  auto& screen = open<MenuContent>(menus::Options{.tab = menus::Options::Inbox});
  SceneObject& list = *screen.object().findWithin<Letters>()->m_inboxContentPane;
  using Titles = std::vector<std::string>;
  EXPECT_EQ(titles(list), Titles{});
  servers.server.News.RefreshInbox({.UserInbox = {letter(1, Gift), letter(2, InfoDismissable)}});
  post({letter(1, Gift), runsOut, read, letter(2, InfoDismissable)});
  EXPECT_EQ(titles(list), (Titles{"Title 3", "Title 2", "Title 1"})) << "each letter is shown once";

  const double before = gems();
  const auto gift = list.findAllWithin<InboxItemCell>().back();
  serverAgrees = false;
  gift->_OnCollectButtonClicked();
  EXPECT_FALSE(gift->m_collectRewardButton->interactable);
  settled();
  serverErrorPopup().Retry();
  settled();
  EXPECT_TRUE(gift->m_collectRewardButton->interactable) << "after a refusal the gift can be collected again";
  EXPECT_EQ(gems(), before);
  serverAgrees = true;
  gift->_OnCollectButtonClicked();
  settled();
  EXPECT_EQ(gems(), before + 20);
  clock.utc += 61;
  pass(2);
  EXPECT_EQ(titles(list), (Titles{"Title 2", "Title 1"}));
}

TEST_F(MenuScreens, LettersOpenOnlyWebAddresses) {
  std::vector<std::string> opened;
  platform::browser = [&](const std::string& address) { opened.push_back(address); };
  const auto cell = resources().instantiate("UI/Letters/Letter", scene.root())->findHere<InboxItemCell>();
  for (const char* link :
       {"https://ashbrook.example/news", "file:///etc/passwd", "", "http://ashbrook.example"}) {
    auto news = letter(1, UserMessageType::ExternalLink);
    news.Link = link;
    cell->Refresh(news);
    cell->_OnLinkButtonClicked();
  }
  platform::browser = {};
  EXPECT_EQ(opened, (std::vector<std::string>{"https://ashbrook.example/news", "http://ashbrook.example"}));
}

TEST_F(MenuScreens, SeenLettersAreStoredAtOnceAndForThisAccountOnly) {
  Service::InboxSystem& inbox = *Services::System<Service::InboxSystem>;
  EXPECT_FALSE(inbox.Refresh()) << "there is no player yet";
  GameLogic::gameplayEvents().GameStateInitialized();
  EXPECT_EQ(inbox.GetRefreshTimeStamp(), GameLogic::serverTime() + 500);
  post({letter(1, UserMessageType::Gift), letter(2, UserMessageType::Gift)});
  for (const char* guid : {"1", "2", "2", "gone"}) inbox.MarkAsSeen(guid);
  // Reads what `inbox` has stored so far, as after a crash.
  const auto& afterCrash = make<Service::InboxSystem>();
  EXPECT_TRUE(afterCrash.IsSeen("1") && afterCrash.IsSeen("2"))
      << "a seen letter is stored at once: after a crash it must not be new again";
  inbox.setEnabled(false);
  inbox.setEnabled(true);
  EXPECT_TRUE(inbox.IsSeen("1") && inbox.IsSeen("2"));
  EXPECT_FALSE(inbox.IsSeen("gone"));
  inbox.setEnabled(false);
  player.UserID = 7;
  inbox.setEnabled(true);
  EXPECT_FALSE(inbox.IsSeen("1")) << "letters seen by another account are new for this one";
}

TEST_F(MenuScreens, AnOfferInALetterEndsWhenItIsBought) {
  OfferMessageData sale;
  sale.GUID = "sale";
  sale.RewardId = "offer_gems";
  for (const bool isBought : {false, true}) {
    sale.IsPurchased = isBought;
    servers.server.News.RefreshInbox({.OfferInbox = std::vector{sale}});
    pass(5);
    EXPECT_EQ(std::ranges::count(App::OfferLocator::LocateOffers(), "sale", &App::Offer::Id), !isBought);
  }
}

TEST_F(MenuScreens, TheRoadShowsEachCityOnceInBothDirections) {
  player.progress.LastCompletedDistrict = 4;
  player.progress.CumulativeHeroStats->HighestFloor = 6;
  player.shop.ClaimedOneTimeOfferRewardIDs = {1};
  // The previous point on the road: its district, and whether the point is a present.
  std::pair<int, bool> previous;
  for (int city = 0; city < 12; ++city) {
    const RoadSegmentData data = CreateRoadSegmentData(city);
    EXPECT_FALSE(data.RoadNodes.empty() || data.CityName.empty()) << city;
    for (auto& node : data.RoadNodes) {
      const std::pair place(node.DistrictNumber, node.IsGiftNode());
      EXPECT_GT(place, previous) << "each district is on the road once";
      previous = place;
    }
  }

  auto& screen = open<MenuContent>(menus::Options{.tab = menus::Options::Player});
  auto& road = *screen.object().findWithin<RoadView>();
  const auto cities = [&] {
    return std::pair(std::min(road.cityOf(0), road.cityOf(1)), std::max(road.cityOf(0), road.cityOf(1)));
  };
  const auto scroll = [&](float by) {
    road.m_scrollRect->setOffset(road.m_scrollRect->offset() + Vector2{by, 0});
    pass(1);
    const auto [left, right] = cities();
    EXPECT_EQ(left + 1, right);
    const auto& boards = road.m_roadSegments;  // the road's two pieces; their lengths can differ
    const size_t first = road.cityOf(0) == left ? 0 : 1;
    EXPECT_EQ(boards[first]->object().rect->offsetMax.x, boards[1 - first]->object().rect->offsetMin.x);
    for (auto& board : boards)
      EXPECT_EQ(board->m_progressLine->rect->offsetMin.x, 0) << "the wreck of each board is in its place";
    return left;
  };
  for (int i = 0; i < 99 && cities().first < 9; ++i) scroll(300);
  EXPECT_GE(cities().first, 9);
  for (int i = 0; i < 86; ++i) scroll(-300);
  pass(60);
  EXPECT_LE(cities().first, 0);
  EXPECT_NEAR(road.m_scrollRect->offset().x, road.m_scrollRect->begins, 1)
      << "the road cannot scroll beyond the first city";
}

TEST_F(MenuScreens, APresentOnTheRoadNamesItsDistrict) {
  const auto& first = GameLogic::database<data::OneOffRewardDatabase>().Definitions().front();
  player.progress.LastCompletedDistrict = first.m_numDistricts - 3;
  const auto nodes =
      open<MenuContent>(menus::Options{.tab = menus::Options::Player}).object().findAllWithin<RoadNode>();
  const auto present =
      std::ranges::find_if(nodes, [](auto& node) { return node->m_claimGiftButton->object().active(); });
  ASSERT_NE(present, nodes.end());
  (*present)->m_claimGiftButton->onClickRefused();
  settled();
  EXPECT_EQ(menus->topmostActiveMenuType(), data::MenuType::TooltipMenu);
}

TEST_F(MenuScreens, ATapOnAPrizeNamesIt) {
  const auto tap = [&](SceneObject& prize) {
    prize.findHere<Button>()->onClick();
    settled();
    const auto tip = menus->topmostActiveMenu()->activeContentObject()->object().findHere<InfoTooltip>();
    const std::string said = tip ? tip->Text->text : "";
    menus->closeMenu(data::MenuType::TooltipMenu, true);
    settled();
    return said;
  };
  today();
  const auto experience = GameLogic::tableRow<data::RewardsDatabase>("mission_all_dino")->m_playerXp;
  const auto& prizes = open<MissionsPopupContent>(menus::Missions{}).MainMission->m_rewardsPanel;
  EXPECT_EQ(tap(prizes->findWithin<IconWithText>()->object()), std::to_string(int(experience)) + " XP");

  auto& screen = open<MenuContent>(menus::Options{.tab = menus::Options::Player});
  for (auto& node : screen.object().findAllWithin<RoadNode>()) node->_OnInspectReward();
  settled();
  EXPECT_EQ(menus->topmostActiveMenuType(), data::MenuType::TooltipMenu);
}

TEST_F(MenuScreens, TheRankShowsTheMissingExperience) {
  auto& screen = open<MenuContent>(menus::Options{.tab = menus::Options::Player});
  const auto said = [&] {
    screen.object().findWithin<PlayerDetails>()->m_levelProgressBar->object().findHere<Button>()->onClick();
    settled();
    const std::string text =
        menus->topmostActiveMenu()->activeContentObject()->object().findHere<LevelTooltip>()->Text->text;
    menus->closeMenu(data::MenuType::TooltipMenu, true);
    settled();
    return text;
  };
  const std::string text = data::L("TOOLTIP_LEVEL_DESCRIPTION");
  EXPECT_TRUE(said().starts_with(text.substr(0, text.find("{0}"))));
  player.progress.Rank = 100000;
  EXPECT_EQ(said(), data::L("UI_MESSAGE_MAX"));
}

TEST_F(MenuScreens, SettingsTakeEffectAtOnceAndAreKept) {
  View::System<SoundSettings> = make<SoundSettings>();
  auto& page = *open<MenuContent>(menus::Options{}).object().findWithin<SettingsPage>();
  AudioSettings& music = *page.m_musicSettings;
  const Mixer& mixer = soundPlayerOf(scene).mixer;
  music.ToggleButton->handleClick();
  EXPECT_FALSE(player.settings.MusicEnabled);
  EXPECT_TRUE(music.MuteToggle->active());
  EXPECT_FALSE(music.Slider->interactable);
  music.ToggleButton->handleClick();
  EXPECT_TRUE(player.settings.MusicEnabled && music.Slider->interactable);

  music.Slider->set(0);
  page.m_soundSettings->Slider->set(0.1f);
  EXPECT_EQ(mixer.level(MixerGroup::MusicMaster), Mixer::silence);
  EXPECT_FLOAT_EQ(mixer.level(MixerGroup::SFXGameplay), -20);
  menus->returnToPreviousMenu(true);
  settled();
  auto& again = *open<MenuContent>(menus::Options{}).object().findWithin<SettingsPage>();
  EXPECT_EQ(again.m_musicSettings->Slider->value, 0);
  EXPECT_FLOAT_EQ(again.m_soundSettings->Slider->value, 0.1f);
}

TEST_F(MenuScreens, ThePlayerCanChangeHisName) {
  perServerPreferences().set("user:alias",
                             "Quillfen8");  // as if another player had chosen this name on this device before
  servers.platform.Connect();
  settled();
  servers.platform.users.Login("guid", "secret");
  settled();
  ASSERT_TRUE(servers.platform.users.CurrentUser());
  auto& page = *open<MenuContent>(menus::Options{}).object().findWithin<SettingsPage>();
  TextField& field = *page.m_playerNameLabel;
  const auto write = [&](const char* name) {
    page._BeginEditPlayerName();
    field.set(name);
    page._BeginEditPlayerName();
    settled();
  };
  EXPECT_EQ(field.text, "") << "a name that the server has made is not shown";
  write("  ");
  EXPECT_EQ(page.m_playerNameErrorText->text, data::L("ERROR_PLAYER_NAME_EMPTY"));

  platformSays["/user/alias"] = Json::Object{{"error", Json::Object{{"code", 1001}, {"message", "taken"}}}};
  write("Mo");
  EXPECT_EQ(page.m_playerNameErrorText->text, "taken");
  EXPECT_EQ(field.text, "") << "a refused name is not shown";
  EXPECT_TRUE(serverErrorPopup().IsOpen());
  serverErrorPopup().Retry();
  EXPECT_EQ(perServerPreferences().get<std::string>("user:alias"), "Quillfen8");

  platformSays["/user/alias"] = {};  // from now on, these requests fail with status 500
  write("Mo");
  int tries = 0;
  for (; serverErrorPopup().IsOpen() && tries < 10; ++tries) {
    serverErrorPopup().Retry();
    pass(60);
  }
  EXPECT_EQ(tries, 3) << "after three tries the request is given up";
  EXPECT_EQ(page.m_playerNameErrorText->text, data::L("POPUP_ERROR_GENERAL_CONNECTION_DESC"));

  platformSays["/user/alias"] = Json::Object{{"alias", "Quillfenia"}};
  write("Quillfenia");
  EXPECT_EQ(perServerPreferences().get<std::string>("user:alias"), "Quillfenia");
  EXPECT_EQ(field.text, "Quillfenia") << "a name that the player has chosen is shown";
  EXPECT_EQ(page.m_playerNameErrorText->text, "");

  servers.platform.ForceDisconnect();
  platformSays["/user/alias"] = Json::Object{{"alias", "Mo"}};
  write("Mo");
  pass(1000);
  EXPECT_TRUE(serverErrorPopup().IsOpen()) << "without a connection the error stays";
  EXPECT_EQ(field.text, "Mo");
  servers.platform.Connect();
  pass(300);
  serverErrorPopup().Retry();
  pass(60);
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  EXPECT_EQ(perServerPreferences().get<std::string>("user:alias"), "Mo");
}

TEST_F(MenuScreens, AScreenHasItsFinalLayoutInItsFirstFrame) {
  // Thai is near the end of the list of languages, so that the list must scroll.
  data::localisation().SetLanguage("Thai");
  const auto looks = [](SceneObject& screen) {
    std::string looks;
    for (auto& part : screen.findAllWithin<Graphic>()) {
      const Vector3 at = part->object().local().position;
      const auto text = part->object().findHere<SmartText>();
      looks += part->object().name + (text ? " '" + text->text + "'" : "") + " " +
               std::to_string(std::lround(at.x)) + "," + std::to_string(std::lround(at.y)) + "\n";
    }
    return looks;
  };
  for (const MenuEntry& entry :
       {MenuEntry(menus::Options{.tab = menus::Options::Settings}), MenuEntry(menus::Language{})}) {
    for (const char* time : {"first", "second"}) {
      openAbove(entry);
      Ref<SceneObject> screen;
      while (!screen) {
        pass(1);
        for (auto& content : scene.root().findAllWithin<MenuContent>())
          if (content->isEnabled() && nodeOf(content->object()).alpha > 0) screen = content->object();
      }
      const std::string first = looks(*screen);
      pass(60);
      EXPECT_EQ(first, looks(*screen)) << entry.content.name() << " opens for the " << time << " time";
      menus->returnToPreviousMenu(true);
      settled();
    }
  }
}

TEST_F(MenuScreens, CancellingTheLanguageMenuRestoresTheLanguage) {
  auto& popup = open<LanguagePopupContent>(menus::Language{});
  const auto cells = popup.object().findAllWithin<LanguageItemCell>();
  ASSERT_EQ(cells.size(), data::Languages().size());
  const auto spoken = [] { return std::string(data::localisation().SelectedLanguage().Identifier); };
  const auto choose = [&](size_t index) {
    cells[index]->_SetAsMainLanguage();
    pass(2);
    EXPECT_EQ(spoken(), data::Languages()[index].Identifier);
    EXPECT_TRUE(cells[index]->m_activeToggle->active());
    EXPECT_FALSE(cells[0]->m_activeToggle->active());
  };
  choose(3);
  choose(7);
  EXPECT_EQ(popup.m_contentMenu->m_titleText->text, "Sprache: Deutsch");
  popup.CancelChanges();
  settled();
  EXPECT_EQ(spoken(), "English");

  open<LanguagePopupContent>(menus::Language{});
  choose(7);
  popup._Close();
  settled();
  EXPECT_EQ(spoken(), "German");
}

// If the question named the wrong game, the player would lose the one that he wants to keep.
TEST_F(MenuScreens, TheChoiceBetweenTwoSavedGamesNamesTheOneThatIsReplaced) {
  for (const bool cloud : {true, false}) {
    std::optional<bool> keepsCloud;
    auto& popup = open<CloudConflictPopupContent>(menus::CloudConflict{
        .server = {.PlayerLevel = 9}, .local = {.PlayerLevel = 3}, .whenChosen = [&](bool keeps) {
          keepsCloud = keeps;
        }});
    SceneObject& game = *(cloud ? popup.m_cloudProfile : popup.m_localProfile);
    EXPECT_EQ(game.findDescendant("Renown")->findHere<SmartText>()->text, cloud ? "9" : "3");
    dispatchSubmit(*game.findDescendant("Keep"));
    EXPECT_TRUE(popup.m_confirmationPopup->active());
    EXPECT_EQ(popup.m_overwriteDescription->text,
              data::L("PROFILE_CONFLICT_OVERWRITE",
                      data::L(cloud ? "PROFILE_CONFLICT_TYPE_LOCAL" : "PROFILE_CONFLICT_TYPE_CLOUD")));
    EXPECT_EQ(popup.m_selectedProfile->findDescendant("Renown")->findHere<SmartText>()->text,
              cloud ? "9" : "3");
    pass(60);  // a button that spends ignores taps right after it has appeared
    dispatchSubmit(*popup.m_confirmationPopup->findDescendant("Confirm"));
    settled();
    EXPECT_EQ(keepsCloud, cloud);
  }
}

TEST_F(MenuScreens, TheDungeonMapUnlocksOnlyTheNextDungeonAndPresent) {
  GameLogic::Binder::DungeonResources = std::make_shared<GameLogic::DungeonResources>();
  openAbove(menus::Map{});
  settled();
  auto& map = dynamic_cast<MapMenu&>(*menus->topmostActiveMenu());
  const auto open = [&] {
    std::string open;
    for (auto& node : map.nodes()) open += node->Point->interactable ? 'o' : '-';
    return open;
  };
  until([&] { return open() == "oo---"; });
  EXPECT_EQ(open(), "oo---") << "the first dungeon and the next present are open";
  EXPECT_EQ(player.progress.DungeonMap.LastVisualizedMapNodeUnlockingIndex, 1);
  player.progress.DungeonMap.ClaimedRewardIds = {"city_boss_1"};
  map.refreshMapNodes();
  EXPECT_EQ(open(), "o-o--") << "the next present is not open yet";
}

TEST_F(MenuScreens, AnAreaNeedsItsPriceAndRankToBeExplored) {
  GameLogic::Binder::DungeonResources = std::make_shared<GameLogic::DungeonResources>();
  player.progress.DungeonExplored = {"1"};
  openAbove({data::MenuType::BattleMenu});
  settled();
  auto& areas = dynamic_cast<BattleMenu&>(*menus->topmostActiveMenu());
  MapCell& second = *areas.findCell(2);
  EXPECT_TRUE(second.ExploreButton->object().active());
  EXPECT_FALSE(second.ExploreButton->interactable);
  EXPECT_FALSE(areas.findCell(3)->LockedContentRoot->object().active())
      << "the third area is hidden by clouds";

  const GameLogic::Dungeon& dungeon = *GameLogic::Binder::DungeonResources->getResource("2");
  player.progress.Rank = dungeon.LevelRequirement;
  player.progress.LastCompletedDistrict = 0;
  areas.refreshMapCells();
  EXPECT_TRUE(second.ExploreButton->interactable);
  player.wallet.setResourceAmount(data::ResourceType::Coin, dungeon.ExploreCost - 30);
  second.onExploreButtonClicked();
  EXPECT_FALSE(second.isExplored());
  settled();
  menus->returnToPreviousMenu(true);
  settled();
  player.wallet.setResourceAmount(data::ResourceType::Coin, dungeon.ExploreCost);
  second.onExploreButtonClicked();
  settled();
  EXPECT_TRUE(second.isExplored() && second.OpenContentRoot->active());
  EXPECT_TRUE(areas.findCell(3)->LockedContentRoot->object().active());
  EXPECT_EQ(player.wallet.getResourceAmount(data::ResourceType::Coin), 0);
}
}  // namespace PlayerView
