// Tests of the statistics that show developers how the game is played.
#include "../folder.h"
#include "../player/profile.h"
#include "core/root/binder.h"
#include "core/root/load_step.h"
#include "data/enums/resource_type.h"
#include "data/world/maps.h"
#include "engine/device/application.h"
#include "fight/dungeon/active_dungeon.h"
#include "platform/phone/analytics_provider.h"
#include "platform/storage/key_value_storage.h"
#include "player/commands/resources.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "services/analytics/attribution_manager.h"
#include "services/analytics/call_to_action.h"
#include "services/analytics/money.h"
#include "services/analytics/tracking.h"
#include "services/binder.h"

using namespace Service;

namespace {
struct Heard {
  std::string name;
  Json attributes;
  Json operator[](std::string_view attribute) const {
    const Json* found = attributes.find(attribute);
    return found ? *found : Json();
  }
};

struct Statistics : testing::Test, Profile {
  struct Listener : platform::AnalyticsProvider {
    explicit Listener(Statistics& t) : test(t) {}
    bool Send(const std::string& event, double, const Json& attributes) override {
      if (test.notReady-- > 0) return false;
      test.heard.push_back({event, attributes});
      return true;
    }
    Statistics& test;
  };
  struct Broken : platform::AnalyticsProvider {
    bool Send(const std::string&, double, const Json&) override { throw std::runtime_error("broken"); }
    void PauseSession() override { throw std::runtime_error("broken"); }
  };

  TestHome home;
  std::vector<std::unique_ptr<platform::AnalyticsProvider>> before;
  std::vector<Heard> heard;
  int notReady = 0;

  Statistics() {
    before.swap(platform::analyticsProviders());
    platform::analyticsProviders().push_back(nullptr);
    platform::analyticsProviders().push_back(std::make_unique<Listener>(*this));
    startAnalytics(scene.root());
  }
  ~Statistics() override { before.swap(platform::analyticsProviders()); }

  std::string names() {
    std::string all;
    for (auto& one : std::exchange(heard, {})) all += (all.empty() ? "" : ", ") + one.name;
    return all;
  }
  // Starts the analytics once more, as the next start of the program does.
  void startAnew() {
    scene.root().children().back()->destroyNow();
    startAnalytics(scene.root());
    boot();
  }
  static void boot() { App::Binder::EventBus.OnBootFlowComplete(); }
  void away(double seconds) {
    application().paused(true);
    clock.utc += seconds;
    application().paused(false);
  }
  const Heard& last() { return heard.back(); }
};
}  // namespace

TEST_F(Statistics, AServiceThatFailsDoesNotStopTheOthers) {
  auto& services = platform::analyticsProviders();
  services.insert(services.begin(), std::make_unique<Broken>());
  boot();
  away(1);
  EXPECT_EQ(names(), "User Info, Session Start, Session Paused, Session Resumed");
  EXPECT_GT(loggedErrors("broken"), 0);
}

TEST_F(Statistics, SessionsSurviveAPauseOfOneMinuteAtMost) {
  boot();
  EXPECT_EQ(last()["Coldboot"], Json(true));
  EXPECT_EQ(last()["SecondsSinceStart"], Json(0));
  EXPECT_EQ(names(), "User Info, Session Start");
  clock.utc += 100;
  away(59);
  away(60);
  boot();  // raises OnBootFlowComplete again, as the game does after a hard reset
  EXPECT_EQ(names(), "Session Paused, Session Resumed, Session Paused, Session Resumed");
  clock.utc += 200;
  boot();
  EXPECT_EQ(names(), "") << "a hard reset must not end a session that was paused before";
  away(61);
  EXPECT_EQ(last()["Coldboot"], Json(false));
  EXPECT_EQ(names(), "Session Paused, Session End, Session Start");
  send({"Any"});
  EXPECT_EQ(last()["ov:PlayTime"], Json(300));
  EXPECT_EQ(last()["ov:Sessions"], Json(2));
  EXPECT_EQ(last()["ov:ActiveDays"], Json(1));
  heard.clear();

  away(24 * 60 * 60);
  send({"Any"});
  EXPECT_EQ(last()["ov:ActiveDays"], Json(2));
  heard.clear();
  application().paused(true);
  clock.utc += 30;
  startAnew();
  EXPECT_EQ(names(), "Session Paused, Session Resumed")
      << "a restart after 30 seconds must continue the session";
  clock.utc += 1000;
  startAnew();
  EXPECT_EQ(names(), "Session End, User Info, Session Start")
      << "after the program was killed, a new session must begin";
}

TEST_F(Statistics, EventsCanLeaveOutTheAttributesOfThePlayer) {
  boot();
  player().progress.LastCompletedDistrict = 4;
  send(AnalyticEvent{"Plain", false}.add("Text", "").add("Number", 0).add("Number", 7));
  EXPECT_EQ(last().attributes.text(), R"({"Number":7})");
  send(AnalyticEvent{"Full"}.add("ov:LevelEnds", 9));
  EXPECT_EQ(last()["ov:LevelEnds"], Json(9));
  EXPECT_EQ(last()["AdvertizingID"], Json("null"));
  EXPECT_EQ(last()["MediaSource"], Json("Unknown"));
  send({"Full"});
  EXPECT_EQ(last()["ov:LevelEnds"], Json(5));

  heard.clear();
  notReady = 3;
  send({"Late"});
  EXPECT_EQ(names(), "");
  frames(100, 0.05);
  EXPECT_EQ(names(), "Late");
}

TEST_F(Statistics, CallsToActionAreCountedForThePlayerAndTheSession) {
  const auto call = [&](online::CountType type) {
    CTAAnalytics::GenerateCTAEvent({.name = "kwx:id", .category = "IAP", .placement = FlowPlacement::Menus},
                                   type);
    return last()["ImpressionsThisSession"].text() + last()["ov:ImpressionCount"].text() +
           last()["ov:ConversionCount"].text();
  };
  using enum online::CountType;
  EXPECT_EQ(call(Impression), "110");
  EXPECT_EQ(call(Impression), "220");
  EXPECT_EQ(call(Conversion), "221");
  EXPECT_EQ(call(Click), "221");
  EXPECT_EQ(last()["CTA_SubCategory"], Json()) << "an empty attribute must be left out";
  startAnew();
  EXPECT_EQ(call(Impression), "131");
  EXPECT_FALSE(platform::KeyValueStorage::Instance().Contains("kwx:id"))
      << "the name of an event must not become a key in the storage";
}

TEST_F(Statistics, FunnelsOnlyMoveForward) {
  const auto tracking = Service::Binder::System<Tracking>;
  for (const int step : {2, 5, 3, 5}) tracking->SetNufFunnel(step, 9, 4);
  EXPECT_EQ(last()["Progression"], Json(5));
  EXPECT_EQ(names(), "funnel.nuf, funnel.nuf");
  startAnew();
  heard.clear();
  Service::Binder::System<Tracking>->SetNufFunnel(4, 9, 4);
  EXPECT_EQ(names(), "");

  using enum App::LoadStep;
  for (const auto step : {CreateObjectPools, SignalGameStart, InitialisePathfinding}) App::SetLoadStep(step);
  EXPECT_EQ(last()["Progression"], Json(5)) << "steps that do not belong to the funnel must not count";
  App::SetLoadStep(MAX);
  EXPECT_EQ(last()["Progression"], Json(6));
  EXPECT_EQ(names(), "funnel.boot, funnel.boot");
}

TEST_F(Statistics, CurrencyEventsHaveAReasonAndSumUpCoinsOfTheFight) {
  using data::ResourceType;
  const auto gain = [](ResourceType type, double amount, const char* reason) {
    GameLogic::CmdGainResources({.type = type, .amount = amount, .analyticsSourceOrSinkId = reason});
  };
  gain(ResourceType::Coin, 5, "");
  gain(ResourceType::Coin, 6, "");
  EXPECT_EQ(player().tracking.level.CoinsEarnedActive, 11);
  EXPECT_EQ(names(), "");
  gain(ResourceType::Diamond, 50, "letter");
  gain(ResourceType::Diamond, -20, "Potion_Boss");
  EXPECT_EQ(last()["ExchangedFor"], Json("Potion_Boss"));
  EXPECT_EQ(last()["CurrencyType"], Json("premium"));
  EXPECT_EQ(last()["Amount"].number(), 20);
  EXPECT_EQ(last()["Balance"].number(), 30);
  EXPECT_EQ(names(), "Currency Gained, Currency Spent");

  // Earned and spent coins must be reported before a prestige removes the player's coins.
  player().tracking.OnSquadStatUpped(data::BaseStat::AttackDamage, 5, 70);
  GameLogic::gameplayEvents().GameplayStateChanged(GameLogic::GameplayState::ACTION,
                                                   GameLogic::GameplayState::RETIREMENT);
  EXPECT_EQ(heard[0]["ExchangedFor"], Json("defeating_entities"));
  EXPECT_EQ(heard[0]["Balance"].number(), 11);
  EXPECT_EQ(names(), "Currency Gained, Currency Spent, Currency Gained");
  SendPlayerProgressEvent();
  EXPECT_EQ(names(), "");
}

TEST_F(Statistics, DistrictsAndBossesAreReportedOnce) {
  data::MapData district{.m_isBossLevel = true};
  auto run = std::make_shared<GameLogic::ActiveDungeon>();
  auto room = std::make_shared<GameLogic::Room>();
  run->DistrictData = &district;
  run->ActiveRoom = room;
  Binder::GameState.ActiveDungeon = run;
  auto& events = GameLogic::gameplayEvents();
  events.GameplayStarted(run.get());
  player().tracking.OnChangeMonster("dino", clock.unscaledTime);
  player().tracking.level.CoinsEarnedActive = 8;
  player().tracking.OnSquadStatUpped(data::BaseStat::AttackDamage, 5, 70);
  events.AllEnemiesKilled(room.get());
  EXPECT_EQ(last()["LevelType"], Json("Normal"));
  EXPECT_EQ(last()["Result"], Json("Win"));
  EXPECT_EQ(heard[2]["CurrencyType"], Json("5_5_AttackDamage"));
  EXPECT_EQ(names(), "Currency Gained, Currency Spent, Currency Gained, Level End");

  room->MainBossSummoned = true;
  room->EndCondition = GameLogic::RoomEndCondition::BOSS_FORFEIT;
  events.RoomCompleted(room.get());
  EXPECT_EQ(last()["LevelType"], Json("BossFight"));
  EXPECT_EQ(last()["Result"], Json("Forfeit"));
  player().progress.LastCompletedDistrict = 5;
  room->EndCondition = GameLogic::RoomEndCondition::NORMAL_COMPLETION;
  events.RoomCompleted(room.get());
  EXPECT_EQ(last()["Result"], Json("Win"));
  EXPECT_EQ(
      Service::Binder::System<AttributionManager>->ProcessAppEvent({last().name, true, last().attributes}),
      "boss_killed_1");
  EXPECT_EQ(names(), "Level End, Level End");
}

TEST_F(Statistics, EventsNameTheMediaSourceOfTheAttributionService) {
  const auto& attribution = *Service::Binder::System<AttributionManager>;
  EXPECT_FALSE(attribution.ConversionError.empty()) << "without attribution data there must be an error";
  auto& service = *platform::attributionService();
  service.ReceivedConversionData(readJson(R"({"media_source":"a poster"})"));
  service.AppOpenedAttribution("game://offer");
  AnalyticEvent event{"Anything"};
  Service::Binder::System<AttributionManager>->AttachCommonSegmentationParams(&event);
  EXPECT_EQ(event.Attributes["MediaSource"], Json("a poster"));
  EXPECT_EQ(event.Attributes["AdCampaign"], Json("None"));
  EXPECT_EQ(attribution.AttributionLink, "game://offer");
}

TEST_F(Statistics, MilestonesAreReportedForAttribution) {
  auto& attribution = *Service::Binder::System<AttributionManager>;
  attribution.lastLesson = 9;
  const auto milestone = [&](const char* name, const char* attributes) {
    return attribution.ProcessAppEvent({name, true, readJson(attributes)});
  };
  EXPECT_EQ(milestone("Session Start", R"({"Coldboot":true})"), "app_opening");
  EXPECT_EQ(milestone("Session Start", R"({"Coldboot":false})"), "");
  EXPECT_EQ(milestone("CTA_Event", R"({"CTA_Category":"IVI","CountType":"Conversion"})"), "ivicompleted");
  EXPECT_EQ(milestone("CTA_Event", R"({"CTA_Category":"IVI","CountType":"Impression"})"), "");
  EXPECT_EQ(milestone("funnel.nuf", R"({"Progression":9})"), "nufcompleted");
  EXPECT_EQ(milestone("funnel.nuf", R"({"Progression":8})"), "");
  EXPECT_EQ(milestone("Player Level Up", R"({"ov:PlayerProgress":5})"), "renown_5");
  EXPECT_EQ(milestone("Player Level Up", "{}"), "") << "a missing attribute must not match";
  const auto district = [&](int won, const std::string& how) {
    return milestone(
        "Level End",
        ("{\"ov:WorldProgress\":0,\"ov:LevelEnds\":" + std::to_string(won) + "," + how + "}").c_str());
  };
  EXPECT_EQ(district(6, R"("Result":"Win")"), "boss_killed_1");
  EXPECT_EQ(district(18, R"("Result":"Forfeit")"), "boss_killed_2");
  EXPECT_EQ(district(7, R"("Result":"Win")"), "");
  EXPECT_EQ(district(6, R"("Result":"Lose")"), "");
  EXPECT_EQ(milestone("Prestige", R"({"ov:LevelEnds":0,"ov:WorldProgress":1})"), "prestige_1");
}
