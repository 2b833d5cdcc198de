#include "../engine/world.h"
#include "../folder.h"
#include "core/root/binder.h"
#include "core/root/load_step.h"
#include "data/characters/limits.h"
#include "data/tables/archive.h"
#include "data/tables/database_system.h"
#include "engine/content/resources.h"
#include "engine/device/application.h"
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "fight/boot/game_logic_context.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/phases/time_system.h"
#include "online/platform/trivane_manager.h"
#include "online/server_error_popup.h"
#include "platform/device/network_state.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"

namespace GameLogic {
namespace {
using App::LoadStep;
using Network = platform::NetworkState::Status;

std::vector<online::AsyncOperation<>> logins;
online::AsyncOperation<> logIn() { return logins.emplace_back(); }

Routine<> save() {
  say("save");
  co_await nextFrame();
  say("saved");
}

struct LogicBoot : testing::Test, World {
  GameLogicContext* context = nullptr;
  RoutineHandle boot;

  LogicBoot() {
    App::Binder::PersistentObjectRootTm = object();
    logins.clear();
    LogicPlan plan = gameLogicPlan();
    plan.logIntoServer = logIn;
    plan.saveProfile = save;
    context = &make<GameLogicContext>(plan);
  }
  ~LogicBoot() override {
    platform::networkState().SetNetworkState(Network::Online);
    Binder::GameState = {};
  }
  void begin() { context->start(boot, context->initialize()); }
};

TEST_F(LogicBoot, BootWaitsForTheNetworkAndTheServersProfile) {
  platform::networkState().SetNetworkState(Network::Offline);
  begin();
  frames(10 * 50);
  EXPECT_EQ(App::GetLoadStep(), LoadStep::WaitForConnection);
  EXPECT_FALSE(online::serverErrorPopup().IsOpen());
  frames(6 * 50);
  EXPECT_TRUE(online::serverErrorPopup().IsOpen());

  platform::networkState().SetNetworkState(Network::Online);
  App::Binder::BackKey.press();
  frames(3);
  EXPECT_EQ(App::GetLoadStep(), LoadStep::ConnectingToServer);
  ASSERT_EQ(logins.size(), 1u);
  logins[0].Fail();
  frames(1);
  EXPECT_TRUE(online::serverErrorPopup().IsOpen()) << "a failed login shows an error";
  online::serverErrorPopup().Retry();
  frames(2);
  ASSERT_EQ(logins.size(), 2u);
  EXPECT_TRUE(boot.running());
  logins[1].Complete(true);
  frames(6);
  EXPECT_FALSE(boot.running());
  EXPECT_TRUE(Binder::TimeSystem);
  EXPECT_TRUE(Binder::DungeonResources);
}

TEST_F(LogicBoot, AHardResetDestroysAllSystemsAndThePlayer) {
  for (int i = 0; i < 3; ++i) {
    begin();
    frames(3);
    logins.back().Complete(true);
    frames(6);
    ASSERT_FALSE(boot.running());
    const Ref<Player> player = (Binder::GameState.Player = std::make_shared<Player>()).get();
    Binder::GameState.ActiveDungeon = std::make_shared<ActiveDungeon>();
    context->cleanup();
    EXPECT_FALSE(Binder::TimeSystem);
    EXPECT_FALSE(player);
  }
  EXPECT_EQ(context->object().children().size(), 0u);
}

// Closing the window pauses the app before it quits. The profile is saved once, and the program waits for
// that.
TEST_F(LogicBoot, TheProfileIsSavedOnceWhenTheAppPausesOrQuits) {
  application().paused(true);
  application().quitting();
  EXPECT_EQ(heard(), "") << "there is no player to save";
  Binder::GameState.Player = std::make_shared<Player>();
  Binder::GameState.ActiveDungeon = std::make_shared<ActiveDungeon>();
  const auto last = gameplayEvents().PreApplicationQuitPlayerSave.connect([] { say("last chance"); });
  application().paused(true);
  EXPECT_EQ(heard(), "") << "nothing is saved before the run begins";
  activeRun()->CurrentGameplayState = GameplayState::WAITING;
  application().paused(false);
  application().paused(true);
  application().quitting();
  EXPECT_TRUE(application().unfinishedSaves.on());
  frames(1);
  EXPECT_FALSE(application().unfinishedSaves.on());
  EXPECT_EQ(heard(), "last chance save saved");
}

// A game whose built-in balancing tables are replaced by tables from the backend platform.
struct OnlineBoot : LogicBoot {
  const TestHome folder;
  const std::string archive = data::writeArchiveAsJson(
      {{std::string(data::DebuffCapDatabase::table), "player m_max_health=0.7\nenemy"}});
  const std::string base = "http://127.0.0.1:8610";
  bool answers = true;
  online::Transport transport{[this](const HttpRequest& request, const online::Reply& reply) {
    if (request.address.ends_with("/tables")) return reply({.status = 200, .body = archive});
    Json answer = Json::Object{{"address", base}};
    if (request.address.ends_with("/app_config/get")) {
      if (!answers) return reply({.status = 500});
      const backend::PayloadDescription tables{"guid", "alias", base + "/tables", toHex(rawSha256(archive)),
                                               1,      2,       crc32(archive)};
      answer = Json::Object{
          {"resources", Json::List{Json::Object{{"resource_name", "balancing_data"},
                                                {"resource_version", "1"},
                                                {"key_values", Json::Object{{"balancing_version", "1.4.2"}}},
                                                {"payload", tables.ToDataTree()}}}}};
    }
    reply({.status = 200, .body = answer.text()});
  }};
  backend::TrivaneManager* manager = nullptr;

  OnlineBoot() {
    manager = &make<backend::TrivaneManager>();
    manager->Initialize(transport, online::connectionWithNewKeys(base), "1.2.3");
    manager->Connect();
    Binder::TrivaneManager = manager;
    play(2);
    begin();
    play(2);
    logins.back().Complete(true);
  }
  void play(int count) {
    for (; count > 0; --count) {
      transport.update();
      frames(1);
    }
  }
  static float leastHealth() {
    return Binder::Databases->GetDatabase<data::DebuffCapDatabase>()
        .GetDefinitionByStringId("player")
        ->m_max_health;
  }
};

TEST_F(OnlineBoot, BootUsesTheTablesOfTheBackendPlatform) {
  answers = false;
  play(5);
  EXPECT_TRUE(online::serverErrorPopup().IsOpen());
  answers = true;
  online::serverErrorPopup().Retry();
  play(15);
  ASSERT_FALSE(boot.running());
  EXPECT_EQ(leastHealth(), 0.7f);
}

TEST_F(OnlineBoot, AnOutdatedVersionDoesNotReachTheServer) {
  manager->ForceUpgrade = true;
  play(60);
  EXPECT_TRUE(boot.running());
  EXPECT_EQ(App::GetLoadStep(), LoadStep::ConnectingToServer);
}
}  // namespace
}  // namespace GameLogic
