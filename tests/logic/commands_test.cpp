#include <gtest/gtest.h>

#include "engine/scene/scene.h"
#include "logic/binder.h"
#include "logic/commands/execute.h"

namespace GameLogic {
namespace {
struct Processor : Component {};

Routine<> CmdCount(std::shared_ptr<int> steps) {
  for (int i = 0; i < 3; ++i) {
    ++*steps;
    co_await nextFrame();
  }
}

// A command outlives the object that asked for it, and ends with the layer that runs it.
TEST(Commands, RunOnTheProcessor) {
  Clock clock;
  Scene scene(clock);
  Binder::CommandProcessor = scene.root().addChild("Logic").add<Processor>();
  const auto steps = std::make_shared<int>();
  const RoutineHandle command = execute(CmdCount(steps));
  EXPECT_EQ(*steps, 1) << "a command begins inside the call";
  scene.frame(0.02);
  EXPECT_EQ(*steps, 2);
  scene.root().child("Logic")->setActive(false);
  EXPECT_FALSE(command.running());
  EXPECT_EQ(steps.use_count(), 1);
}
}  // namespace
}  // namespace GameLogic
