#include "engine/scene/scene.h"

#include <gtest/gtest.h>

namespace {
struct Counter : Component {
  int frames = 0, waits = 0;
  void update() override { ++frames; }
  Routine<int> sum(int a, int b) {
    co_await nextFrame();
    co_return a + b;
  }
  Routine<> wait() {
    waits = co_await sum(1, 2);
    co_await seconds(0.25);
    ++waits;
  }
};
}  // namespace

TEST(Scene, RunsComponentsAndRoutines) {
  Clock clock;
  Scene scene(clock);
  auto& counter = scene.root().addChild("counter").add<Counter>();
  const auto handle = counter.start(counter.wait());
  scene.frame(0.1);
  EXPECT_EQ(counter.waits, 3);
  for (int i = 0; i < 2; ++i) scene.frame(0.1);
  EXPECT_TRUE(handle.running());
  scene.frame(0.1);
  EXPECT_FALSE(handle.running());
  EXPECT_EQ(counter.waits, 4);
  EXPECT_EQ(counter.frames, 4);
}
