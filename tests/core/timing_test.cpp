#include "../engine/world.h"
#include "core/timing/finite_state_machine.h"
#include "core/timing/rhythm.h"

namespace {
int ticksToEnd(float duration, float step) {
  ManualTimer timer(duration);
  int ticks = 1;
  while (!timer.tick(step)) ++ticks;
  return ticks;
}
}  // namespace

TEST(ManualTimer, EndsOnceAfterItsDuration) {
  EXPECT_EQ(ticksToEnd(2, 0.5f), 4);
  EXPECT_EQ(ticksToEnd(1, 0.02f), 51);
  EXPECT_EQ(ticksToEnd(0.1f, 0.02f), 5);
  EXPECT_EQ(ticksToEnd(0, 0), 1);
  EXPECT_EQ(ticksToEnd(-1, 0), 1);
  ManualTimer timer(0.2f);
  EXPECT_TRUE(timer.tick(0.5f));
  EXPECT_FALSE(timer.tick(0.5f));
  EXPECT_FLOAT_EQ(timer.timeElapsed(), 0.2f);
  EXPECT_FLOAT_EQ(timer.normalizedProgress(), 1);
}

TEST(ManualTimer, RepeatsOnTimeWhateverTheLengthOfAFrame) {
  for (const float step : {0.02f, 1 / 30.f, 1 / 47.f, 0.3f}) {
    ManualTimer timer(0.5f);
    int beats = 0;
    for (float time = 0; time < 10; time += step) beats += tickRepeating(timer, step);
    EXPECT_EQ(beats, 20) << step;
  }
}

TEST(ManualTimer, AddedTimeStaysWithinTheDuration) {
  ManualTimer timer(4);
  timer.tick(2);
  timer.addAndClamp(3);
  EXPECT_FLOAT_EQ(timer.timeRemaining(), 4);
  timer.addAndClamp(-10);
  EXPECT_FALSE(timer.Idle()) << "the timer must end only with its next tick";
  EXPECT_TRUE(timer.tick(0));
  timer.addAndClamp(1);
  EXPECT_FALSE(timer.Idle());
  ManualTimer fresh;
  fresh.addAndClamp(1);
  EXPECT_TRUE(fresh.Idle());
  EXPECT_FLOAT_EQ(fresh.normalizedProgress(), 1);
}

namespace {
using State = FiniteStateMachine::State;

struct Owner : Component {
  FiniteStateMachine machine{*this};
  State walk{.name = "walk",
             .enterMethod = [] { say("walk"); },
             .updateMethod = [](float) { say("step"); },
             .exitMethod = [] { say("stand"); }};
  State jump{.name = "jump", .enterRoutine = [this] { return jumping(); }};

  Routine<> jumping() {
    co_await nextFrame();
    co_await nextFrame();
    say("landed");
  }
  void created() override {
    machine.OnPreStateChange = [] { say("before"); };
    machine.OnStateChanged = [] { say("after"); };
  }
};

struct StateMachineTest : testing::Test, World {
  StateMachineTest() { clock.fixedDelta = 0.125; }
  Owner& owner = make<Owner>();
  FiniteStateMachine& machine = owner.machine;
};
}  // namespace

TEST_F(StateMachineTest, ChangesAtOnceWithoutADelay) {
  EXPECT_TRUE(machine.isInState(nullptr));
  machine.changeState(owner.walk);
  EXPECT_EQ(heard(), "before walk after");
  machine.changeState(owner.walk);
  EXPECT_EQ(heard(), "before stand walk after");
  machine.GlobalState = &owner.walk;
  machine.update(0.1f);
  EXPECT_EQ(heard(), "step step");
}

TEST_F(StateMachineTest, ADelayCountsEachFrameAsOneFixedStep) {
  machine.changeState(owner.walk, 0.5f);
  frames(3, 0.01);
  EXPECT_EQ(heard(), "");
  EXPECT_EQ(machine.QueuedState(), &owner.walk);
  frames(1, 0.01);
  EXPECT_EQ(heard(), "before walk after");
}

TEST_F(StateMachineTest, AStateIsCurrentWhileItsEnterRoutineRuns) {
  machine.changeState(owner.jump);
  EXPECT_TRUE(machine.isInState(&owner.jump));
  EXPECT_EQ(heard(), "before");
  frames(4);
  EXPECT_EQ(heard(), "landed after");
}

TEST_F(StateMachineTest, ANewChangeReplacesADelayedOne) {
  machine.changeState(owner.jump, 1);
  machine.changeState(owner.walk);
  EXPECT_EQ(loggedErrors("FSM state change already ongoing"), 1);
  frames(20);
  EXPECT_EQ(heard(), "before walk after");
  EXPECT_EQ(machine.PreviousState(), nullptr);
}
