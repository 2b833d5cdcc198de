// Tests of refreshers, which regularly ask the servers for changes, and of other services.
#include "../server/returning_player.h"
#include "player/binder.h"
#include "player/commands/claims.h"
#include "player/events/gameplay_events.h"
#include "services/adverts/ads_system.h"
#include "services/binder.h"
#include "services/inbox/inbox_system.h"
#include "services/refresh_controller.h"
#include "services/shop/fomo_store_system.h"
#include "services/task_manager.h"

using namespace Service;

namespace {
struct Refreshers : testing::Test, Profile {
  OnlineServiceRefreshController& controller = make<OnlineServiceRefreshController>();
  std::vector<Token> added;

  // Adds a refresher that is always due. It sends no requests while `*canAsk` is false.
  void add(const std::string& name, bool* canAsk = nullptr) {
    added.push_back(controller.AddServiceToList({.when = [] { return int64_t(0); },
                                                 .ask =
                                                     [name, canAsk] {
                                                       if (canAsk && !*canAsk) return false;
                                                       say(name);
                                                       return true;
                                                     }}));
  }
  // Lets some seconds pass. Returns the names of the refreshers that have sent requests meanwhile.
  std::string after(double seconds) {
    for (double t = 0; t < seconds; t += 0.1, clock.utc += 0.1) frames(1, 0.1);
    return heard();
  }
};
}  // namespace

TEST_F(Refreshers, SendOneAfterTheOtherAndLessAndLessOften) {
  clock.utc = 1'800'000'000;
  bool canAsk = false;
  add("inbox", &canAsk), add("hunts"), add("store");
  frames(1);
  EXPECT_EQ(heard(), "hunts") << "a refresher that cannot send must leave its turn to the next one";
  frames(1);
  EXPECT_EQ(heard(), "store");
  canAsk = true;
  EXPECT_EQ(after(21), "inbox");
  added.pop_back();
  // The refresher "store" has been removed. "hunts" and "inbox" must each send one request, in any order.
  const std::string again = after(52);
  EXPECT_TRUE(again == "hunts inbox" || again == "inbox hunts") << again << "; the store was removed";
  EXPECT_EQ(after(15), "") << "60 seconds must pass between the second request and the third";
  controller.ResetAll();
  const std::string asked = after(21);
  EXPECT_NE(asked.find("hunts"), asked.npos) << "ResetAll() must let refreshers send again without waiting";
}

TEST_F(Refreshers, WaitUntilTheirDataIsOutOfDate) {
  clock.utc = 1000;
  const Token missions = controller.AddServiceToList({.when = [] { return int64_t(1030); },
                                                      .ask =
                                                          [] {
                                                            say("missions");
                                                            return true;
                                                          }});
  EXPECT_EQ(after(30), "");
  EXPECT_EQ(after(22), "missions");
}

namespace {
Routine<> fail() {
  co_await nextFrame();
  throw std::runtime_error("no answer");
}
Routine<> goOn(bool isHandled) {
  co_await TaskManager::ExecStacked(
      fail(), isHandled ? [](std::exception_ptr) { return false; } : TaskManager::ExceptionActionDelegate());
  say("on");
}
}  // namespace

TEST_F(Refreshers, TaskManagerContinuesTasksAfterAFailure) {
  auto& tasks = make<TaskManager>();
  tasks.StartTask(goOn(true));
  frames(2);
  EXPECT_EQ(heard(), "on");
  tasks.StartTask(goOn(false));
  frames(2);
  EXPECT_EQ(heard(), "on");
  EXPECT_EQ(loggedErrors("no answer"), 1);

  tasks.StartTask(goOn(true));
  tasks.destroyNow();
  frames(2);
  EXPECT_EQ(heard(), "");
}

TEST(ServiceEvents, ReportTheNetworkStateOnlyWhenItChanges) {
  EventBus bus;
  std::string told;
  const auto hear = bus.OnNetworkStateChanged.connect([&](bool online) { told += online ? '+' : '-'; });
  for (bool online : {true, true, false, true}) bus.NetworkStateChanged(online);
  EXPECT_EQ(told, "+-+");
}

// Otherwise the game would send many requests at once as soon as the server answers again.
TEST_F(ReturningPlayer, SendsNoFurtherRefreshWhileOneWaitsForItsAnswer) {
  const Ref letters = systems->add<Service::InboxSystem>();
  const Ref gifts = systems->add<Service::AdsSystem>();
  GameLogic::gameplayEvents().GameStateInitialized();
  std::vector<std::function<void()>> waiting;
  sendToServer = [&](const HttpRequest& request, const online::Reply& reply) {
    waiting.push_back([=, this] { testServer->answer(request, reply); });
  };
  EXPECT_TRUE(letters->Refresh() && gifts->Refresh());
  waitFor([&] { return waiting.size() == 2; });
  EXPECT_FALSE(letters->Refresh() || gifts->Refresh());
  sendToServer = sendWithoutLosses();
  for (auto& answer : waiting) answer();
  waitFor([&] { return game->server.idle(); });
  pass();
  EXPECT_TRUE(letters->Refresh() && gifts->Refresh());
}

// The game refreshes the shop by itself. If this fails, no popup may open, because it would stop the fight.
TEST_F(ReturningPlayer, SeesNoErrorIfTheShopCannotBeRefreshed) {
  faults = {{"fomo/refresh", "fail"}, {"ivi/refresh", "refuse"}};
  start();
  const Ref shelf = systems->add<Service::FOMOStoreSystem>();
  shelf->ForceRefresh();
  waitFor([&] { return !shelf->ServerRequestActive(); });
  run(GameLogic::CmdRefreshIVIState());
}
