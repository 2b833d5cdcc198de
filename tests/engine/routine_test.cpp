#include "engine/scene/routine.h"

#include "world.h"

namespace {
struct RoutineTest : testing::Test, World {};

struct Host : Component {
  int value = 7;

  Routine<> frames(int n) {
    for (int i = 0; i < n; ++i) co_await nextFrame();
    say("end@" + std::to_string(clock().frame));
  }
  Routine<> awaits(RoutineHandle other) {
    co_await other;
    say("on@" + std::to_string(clock().frame));
  }
  Routine<> counts(Wait wait) {
    const int64_t from = clock().frame;
    co_await wait;
    say(std::to_string(clock().frame - from));
  }
  Routine<> fails(int afterFrames) {
    const Held held("held");
    for (int i = 0; i < afterFrames; ++i) co_await nextFrame();
    throw std::runtime_error("no way");
  }
};
}  // namespace

// ---- Starting and stopping routines

namespace {
// A state machine whose changes can take some frames.
struct Machine : Host {
  RoutineHandle change;
  int state = 0;
  std::function<void()> entered = [] {};  // called once, when the state machine enters its next state

  void go(int to, int after = 0) {
    if (change.running()) say("abort");
    start(change, changeTo(to, after));
  }
  Routine<> changeTo(int to, int after) {
    for (int i = 0; i < after; ++i) co_await nextFrame();
    state = to;
    say("enter" + std::to_string(to));
    std::exchange(entered, [] {})();
  }
};
}  // namespace

TEST_F(RoutineTest, HandleKnowsFromTheFirstStepOnWhetherTheRoutineRuns) {
  auto& machine = make<Machine>();
  machine.go(1);
  EXPECT_FALSE(machine.change.running());
  EXPECT_EQ(heard(), "enter1");

  machine.entered = [&] { machine.go(3, 2); };
  // This enters state 2 and calls `entered`, which starts a change to state 3 before the change to state 2
  // has ended.
  machine.go(2);
  EXPECT_TRUE(machine.change.running());
  EXPECT_EQ(heard(), "enter2 abort");
  machine.go(4);
  EXPECT_EQ(heard(), "abort enter4");
  frames(5);
  EXPECT_EQ(machine.state, 4);
}

namespace {
struct Stopper : Host {
  RoutineHandle self;
  std::function<void()> act;

  Routine<> run(bool waitFirst) {
    const Held held("held");
    if (waitFirst) co_await nextFrame();
    act();
    // act() may have destroyed this object, but its member `value` must stay readable until the next
    // co_await.
    say("on" + std::to_string(value));
    co_await nextFrame();
    say("never");
  }
};
}  // namespace

TEST_F(RoutineTest, RunsOnToItsNextWaitAfterEndingItself) {
  const std::pair<const char*, void (*)(Stopper&)> ways[] = {
      {"stops itself", [](Stopper& s) { s.self.stop(); }},
      {"stops all", [](Stopper& s) { s.stopRoutines(); }},
      {"switches its object off", [](Stopper& s) { s.object().setActive(false); }},
      {"destroys its object", [](Stopper& s) { s.object().destroyNow(); }},
      {"is replaced in its slot",
       [](Stopper& s) {
         s.start(s.self, s.frames(0));
         heard();
       }},
  };
  for (auto& [how, act] : ways) {
    for (bool waitFirst : {false, true}) {
      SCOPED_TRACE(how);
      Ref<Stopper> stopper = make<Stopper>();
      stopper->act = [&] {
        act(*stopper);
        if (stopper) EXPECT_FALSE(stopper->self.running());
      };
      stopper->start(stopper->self, stopper->run(waitFirst));
      frames(3);
      EXPECT_EQ(heard(), "on7 ~held");
      EXPECT_EQ(scene.routines.size(), 0u);
    }
  }
}

namespace {
struct Transitions : Host {
  RoutineHandle fade, floor;

  void abortAll() {
    for (auto* slot : {&fade, &floor}) {
      if (*slot == scene().routines.current()) *slot = {};
      slot->stop();
    }
  }
  Routine<> completeFloor() {
    co_await nextFrame();
    abortAll();
    co_await nextFrame();
    say("next floor");
  }
};
}  // namespace

TEST_F(RoutineTest, CanStopAllOtherRoutinesAndGoOn) {
  auto& transitions = make<Transitions>();
  transitions.start(transitions.fade, transitions.frames(9));
  transitions.start(transitions.floor, transitions.completeFloor());
  frames(1);
  EXPECT_FALSE(transitions.fade.running() || transitions.floor.running());
  frames(1);
  EXPECT_EQ(heard(), "next floor");
}

TEST_F(RoutineTest, FreesItsVariablesInsideStop) {
  auto& stopper = make<Stopper>();
  stopper.start(stopper.self, stopper.run(true));
  stopper.self.stop();
  EXPECT_EQ(heard(), "~held");
  stopper.self.stop();  // the routine has already ended, so this must do nothing
  frames(2);
  EXPECT_EQ(heard(), "");
}

TEST_F(RoutineTest, DoesNotStartOnAnInactiveObject) {
  auto& host = make<Host>();
  host.setEnabled(false);  // a component that is switched off may still start routines
  EXPECT_TRUE(host.start(host.frames(1)).running());
  host.object().setActive(false);
  RoutineHandle slot;
  host.start(slot, host.frames(0));
  EXPECT_FALSE(slot.running());
  EXPECT_EQ(heard(), "");
}

namespace {
struct Keeper : Host {
  Routine<> run(Held) {
    co_await nextFrame();
    say("end");
  }
  Routine<> asks() {
    const Held held("held");
    co_await until([this, asked = 0]() mutable {
      if (asked++) object().setActive(false);
      return false;
    });
  }
};
}  // namespace

TEST_F(RoutineTest, FreesItsParametersWhenItEnds) {
  auto& keeper = make<Keeper>();
  RoutineHandle handle;
  keeper.start(handle, keeper.run(Held("token")));
  frames(1);
  EXPECT_EQ(heard(), "end ~token");  // the routine's parameter is destroyed although `handle` still exists
}

TEST_F(RoutineTest, CanBeEndedByThePredicateThatItWaitsFor) {
  auto& keeper = make<Keeper>();
  keeper.start(keeper.asks());
  frames(3);
  EXPECT_EQ(heard(), "~held");
}

// ---- Routines that wait for each other

namespace {
struct Nest : Host {
  int calls = 0;

  Routine<> inside(int n) {
    co_await frames(n);
    say("on@" + std::to_string(clock().frame));
  }
  Routine<> besides(int n) {
    co_await start(frames(n));
    say("on@" + std::to_string(clock().frame));
  }
  Routine<int> one() {
    ++calls;
    co_return 1;
  }
  Routine<> many(int n) {
    int sum = 0;
    for (int i = 0; i < n; ++i) sum += co_await one();
    say(std::to_string(sum));
  }
  Routine<std::unique_ptr<int>> depth(int n) {
    if (n == 0) {
      co_await nextFrame();
      co_return std::make_unique<int>(0);
    }
    auto inner = co_await depth(n - 1);
    ++*inner;
    co_return inner;
  }
  Routine<> measure(int n) { say(std::to_string(*co_await depth(n))); }
};
}  // namespace

TEST_F(RoutineTest, GoesOnAtOnceAfterAnAwaitedRoutineAndAFrameAfterAStartedOne) {
  auto& nest = make<Nest>();
  frames(10);
  const std::pair<void (*)(Nest&), const char*> cases[] = {
      {[](Nest& n) { n.start(n.inside(0)); }, "end@10 on@10"},
      {[](Nest& n) { n.start(n.inside(2)); }, "end@12 on@12"},
      {[](Nest& n) { n.start(n.besides(0)); }, "end@10 on@11"},
      {[](Nest& n) { n.start(n.besides(2)); }, "end@12 on@13"},
      {[](Nest& n) { n.start(n.awaits(n.start(n.frames(2)))); }, "end@12 on@13"},
      {[](Nest& n) { n.start(n.awaits({})); }, "on@11"},
  };
  for (auto& [start, expected] : cases) {
    clock.frame = 10;
    start(nest);
    frames(5);
    EXPECT_EQ(heard(), expected);
  }
}

TEST_F(RoutineTest, GoesOnWhenTheRoutineThatItWaitsForIsStopped) {
  auto& nest = make<Nest>();
  auto& other = make<Nest>();
  RoutineHandle slot;
  nest.start(slot, nest.frames(99));
  nest.start(nest.awaits(slot));
  nest.start(nest.awaits(other.start(other.frames(99))));
  frames(1);
  nest.start(slot, nest.frames(0));
  other.object().destroyNow();
  frames(1);
  EXPECT_EQ(heard(), "end@1 on@2 on@2");
}

TEST_F(RoutineTest, AwaitsAMillionRoutinesWithoutStackOverflow) {
  auto& nest = make<Nest>();
  nest.start(nest.many(1'000'000));
  EXPECT_EQ(heard(), "1000000");
  nest.start(nest.measure(10'000));
  frames(1);
  EXPECT_EQ(heard(), "10000");
}

namespace {
struct Guest : Host {
  Routine<> show() {
    const Held held("guest");
    for (;;) co_await step();
  }
  Routine<> step() const { co_await nextFrame(); }
  Routine<int> answer() {
    co_await frames(99);
    co_return 42;
  }
};
struct Landlord : Host {
  Routine<> invite(Ref<Guest> guest) {
    const Held held("landlord");
    co_await guest->show();
    say("on");
  }
  Routine<> ask(Ref<Guest> guest) {
    co_await guest->answer();
    say("never");
  }
};
}  // namespace

TEST_F(RoutineTest, GoesOnWhenTheObjectOfAnAwaitedRoutineIsDestroyed) {
  auto& landlord = make<Landlord>();
  auto& guest = make<Guest>();
  landlord.start(landlord.invite(guest));
  // ask() ends with an error, because `guest` is destroyed before answer() has a result.
  landlord.start(landlord.ask(guest));
  const auto shown = landlord.start(guest.show());
  frames(2);
  guest.object().destroy();
  frames(1);
  EXPECT_EQ(heard(), "~guest ~guest");
  EXPECT_FALSE(shown.running());
  frames(1);
  EXPECT_EQ(heard(), "on ~landlord");
  EXPECT_EQ(loggedErrors("a routine's object was destroyed before the routine had a result"), 1);
}

// ---- Routines that fail

namespace {
struct Careful : Host {
  Routine<> catches(bool inside, int afterFrames) {
    try {
      if (inside) {
        co_await fails(afterFrames);
      } else {
        co_await start(fails(afterFrames));
      }
    } catch (const std::exception& e) {
      say(e.what());
    }
    co_await nextFrame();
    say("on");
  }
  Routine<> passesOn() {
    const Held held("outer");
    co_await fails(1);
    say("never");
  }
  Routine<> uses(Ref<Host> other) {
    co_await frames(2);
    other->value = 1;
    say("never");
  }
  Routine<> asks() {
    co_await until([asked = 0]() mutable -> bool {
      if (asked++) throw std::runtime_error("asked");
      return false;
    });
  }
};
}  // namespace

TEST_F(RoutineTest, FailureReachesTheRoutineThatWaits) {
  auto& careful = make<Careful>();
  for (int afterFrames : {0, 1}) {
    careful.start(careful.catches(true, afterFrames));
    frames(4);
    EXPECT_EQ(heard(), "~held no way on");
  }
  for (int afterFrames : {0, 1}) {
    careful.start(careful.catches(false, afterFrames));
    frames(4);
    EXPECT_EQ(heard(), "~held no way on");
    EXPECT_EQ(loggedErrors("no way"), 1);
  }
}

TEST_F(RoutineTest, FailureEndsOnlyTheRoutineThatFails) {
  auto& careful = make<Careful>();
  auto& other = make<Host>();
  const auto healthy = careful.start(careful.frames(99));
  careful.start(careful.passesOn());
  careful.start(careful.asks());
  careful.start(careful.uses(other));
  other.object().destroy();
  frames(3);
  EXPECT_EQ(heard(), "~held ~outer end@2");
  EXPECT_EQ(loggedErrors("no way"), 1);
  EXPECT_EQ(loggedErrors("asked"), 1);
  EXPECT_EQ(loggedErrors("Host that no longer exists"), 1);
  EXPECT_TRUE(healthy.running());
}

// ---- Waiting for a time or a frame

TEST_F(RoutineTest, WaitCountsTheFrameInWhichItStarts) {
  auto& host = make<Host>();
  frames(1, 0.1);
  for (double s : {0.25, 0.1, 0.0, -1.0}) {
    host.start(host.counts(seconds(s)));
    frames(4, 0.1);
  }
  EXPECT_EQ(heard(), "3 1 0 0");
}

namespace {
struct Drummer : Host {
  Routine<> beat(std::function<Wait()> wait) {
    for (;;) {
      say("beat");
      co_await wait();
    }
  }
};
}  // namespace

TEST_F(RoutineTest, RepeatedWaitsKeepTheirRhythm) {
  using Kind = Wait (*)(double);
  for (const Kind kind : {Kind(seconds), Kind(unscaledSeconds), Kind(fixedSeconds)}) {
    for (const double length : {0.02, 1 / 30., 1 / 47., 0.15}) {
      auto& drummer = make<Drummer>();
      frames(1, 0.001);
      heard();
      drummer.start(drummer.beat([kind] { return kind(0.25); }));
      frames(int(std::ceil(5 / length)), length);
      drummer.object().destroy();
      EXPECT_NEAR(int(std::ranges::count(heard(), 'b')), 20, 1) << length;
    }
  }
  // A wait that is shorter than a frame takes a whole frame. Later waits are not shortened to make up for it.
  auto& drummer = make<Drummer>();
  frames(1);
  heard();
  drummer.start(drummer.beat([often = 0]() mutable { return seconds(++often < 10 ? 0.001 : 1); }));
  frames(20, 0.1);
  EXPECT_EQ(std::ranges::count(heard(), 'b'), 11);
}

TEST_F(RoutineTest, PauseSlowsWaitsInGameTimeOnly) {
  auto& host = make<Host>();
  frames(1, 0.1);
  clock.scale = 0.001;
  frames(1, 0.1);
  host.start(host.counts(seconds(0.1)));
  host.start(host.counts(unscaledSeconds(0.25)));
  frames(999, 0.1);
  EXPECT_EQ(heard(), "3");
  frames(1, 0.1);
  EXPECT_EQ(heard(), "1000");
}

namespace {
struct Stepper : Host {
  RoutineHandle steps;
  std::function<Wait()> wait;

  void fixedStep() override {
    say("step");
    if (wait) start(steps, follow(std::exchange(wait, {})));
  }
  Routine<> follow(std::function<Wait()> how) {
    for (int i = 0; i < 2; ++i) {
      co_await how();
      say("routine");
    }
  }
};
}  // namespace

TEST_F(RoutineTest, WaitsInFixedTimeFollowTheTimeScale) {
  auto& stepper = make<Stepper>();
  stepper.wait = [] { return nextFixedStep(); };
  frames(1);
  EXPECT_EQ(heard(), "");  // a component has no fixed steps before its first frame
  frames(1, 0.06);
  EXPECT_EQ(heard(), "step routine step routine step");

  stepper.wait = [] { return fixedSeconds(0.04); };
  frames(2, 0.06);
  EXPECT_EQ(heard(), "step step routine step step routine step step");

  // At half speed, each of these frames has one fixed step of 0.01 s. So a wait of 0.02 s must take two
  // steps.
  clock.scale = 0.5;
  stepper.wait = [] { return fixedSeconds(0.02); };
  frames(4, 0.02);
  EXPECT_EQ(heard(), "step step routine step step routine");
}

namespace {
struct Painter : Host {
  void present() override { say("present"); }
  Routine<> capture() {
    co_await frameEnd();
    say("captured");
    co_await frameEnd();
    say("again");
  }
};
}  // namespace

TEST_F(RoutineTest, FrameEndComesAfterPresent) {
  auto& painter = make<Painter>();
  painter.start(painter.capture());
  frames(2);
  EXPECT_EQ(heard(), "present captured present again");
}

// ---- Routines that are stepped by hand, and the list of routines

namespace {
struct Hand : Host {
  std::vector<Routine<>> passives;

  Routine<> slow() {
    say("1");
    co_await seconds(100);
    say("2");
    co_await start(frames(50));
    say("3");
    co_await until([] { return false; });
    say("4");
  }
  Routine<> stepEachFrame(Routine<> inner) {
    while (inner.step()) co_await nextFrame();
    say("end");
  }
  Routine<> grows() {
    for (int i = 0; i < 5; ++i) {
      for (int k = 0; k < 20; ++k) passives.push_back(slow());
      co_await nextFrame();
    }
  }
  Routine<int> add(int a, int b) {
    co_await seconds(1);
    co_return a + b;
  }
};
}  // namespace

TEST_F(RoutineTest, CanBeSteppedByHandWhateverItWaitsFor) {
  auto& hand = make<Hand>();
  hand.start(hand.stepEachFrame(hand.slow()));
  frames(3);
  EXPECT_EQ(heard(), "1 2 3 4 end");

  // grows() adds routines to `passives`. The vector then moves all its routines in memory, including the
  // running grows().
  hand.passives.push_back(hand.grows());
  while (hand.passives[0].step()) {
  }
  EXPECT_EQ(hand.passives.size(), 101u);
  hand.passives.clear();

  auto sum = hand.add(2, 3);
  EXPECT_TRUE(sum.finish());
  EXPECT_EQ(sum.result(), 5);
  auto stuck = hand.frames(2000);
  EXPECT_FALSE(stuck.finish());
  EXPECT_TRUE(stuck.waitingLines().starts_with("routine_test.cpp:"));
}

TEST_F(RoutineTest, ListSaysWhereEachRoutineWaits) {
  auto& nest = make<Nest>();
  nest.start(nest.inside(9));
  const auto lines = scene.routines.listWaitingLines();
  ASSERT_EQ(lines.size(), 1u);
  EXPECT_TRUE(lines[0].find(" < routine_test.cpp:") != std::string::npos) << lines[0];
}

// ---- Waiting for events and operations

namespace {
struct Killed {
  int who = 0;
  std::string how = "a text that is long enough for the heap";
};
struct Bus {
  Event<const Killed&> killed;
};
struct Hunter : Host {
  Routine<> waits(Bus* bus) {
    auto kill = next(bus->killed, [](const Killed& k) { return k.who == 2; });
    co_await kill;
    say(std::to_string(kill.get().who) + kill.get().how.substr(0, 6));
  }
  Routine<> waitsInOneLine(Bus* bus) {
    co_await next(bus->killed, [me = Ref(this)](const Killed& k) { return me && k.who == 3; });
    say("3");
  }
  Routine<> causes(Bus* bus) {
    auto kill = next(bus->killed);
    bus->killed(Killed{5});
    co_await kill;
    say("at once");
  }
};
}  // namespace

TEST_F(RoutineTest, WaitsForAnEventThatMeetsItsCondition) {
  Bus bus;
  auto& hunter = make<Hunter>();
  hunter.start(hunter.waits(&bus));
  hunter.start(hunter.waitsInOneLine(&bus));
  bus.killed({1});
  frames(1);
  EXPECT_EQ(heard(), "");
  bus.killed({2});
  bus.killed({3});
  frames(1);
  EXPECT_EQ(heard(), "2a text 3");
  hunter.start(hunter.causes(&bus));
  EXPECT_EQ(heard(), "at once");
  hunter.start(hunter.waits(&bus));
  hunter.object().setActive(false);
  EXPECT_EQ(bus.killed.listeners(), 0u);
}

namespace {
struct Request {
  bool ready = false;
  bool done() const { return ready; }
};
struct Client : Host {
  Routine<> asks(std::shared_ptr<Request> request) {
    const int64_t from = clock().frame;
    co_await request;
    say(std::to_string(clock().frame - from));
  }
};
}  // namespace

TEST_F(RoutineTest, WaitsForUnfinishedOperationsAndOneFrameForANullOne) {
  auto& client = make<Client>();
  const auto request = std::make_shared<Request>();
  client.start(client.asks(request));
  client.start(client.asks(nullptr));
  frames(2);
  EXPECT_EQ(heard(), "1");
  request->ready = true;
  frames(1);
  EXPECT_EQ(heard(), "3");
  client.start(client.asks(request));
  EXPECT_EQ(heard(), "0");
}
