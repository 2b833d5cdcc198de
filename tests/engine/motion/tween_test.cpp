#include "engine/motion/tween.h"

#include <gtest/gtest.h>

#include "engine/scene/rect_transform.h"
#include "engine/scene/scene.h"

using Easing::Function;

namespace {
struct TweenTest : testing::Test {
  Clock clock;
  Scene scene{clock};
  SceneObject& panel = scene.root().addChild("panel");
  float alpha = 0, size = 1;
  std::string calls;

  TweenStep fade(float to, double seconds, Function ease = Function::LINEAR) {
    return tweenTo(
        to, seconds, [this] { return alpha; }, [this](float a) { alpha = a; }, ease);
  }
  TweenStep grow(float to, double seconds) {
    return tweenTo(
        to, seconds, [this] { return size; }, [this](float s) { size = s; });
  }
  std::function<void()> note(std::string word) {
    return [this, word] { calls += word + ' '; };
  }
  void frames(int count) {
    while (count-- > 0) scene.frame(0.1);
  }
};
}  // namespace

TEST_F(TweenTest, PlaysStepsInARowAndAtTheSameTime) {
  auto tween = Sequence()
                   .then(fade(1, 0.2))
                   .with(grow(3, 0.4))
                   .call(note("grown"))
                   .wait(0.1)
                   .then(fade(0, 0.2, Function::IN_QUAD))
                   .call(note("gone"))
                   .start(panel);
  size = 2;  // the change of size has not begun yet, so it will start from this value
  frames(1);
  EXPECT_FLOAT_EQ(alpha, 0.5f);
  EXPECT_FLOAT_EQ(size, 2.25f);
  frames(3);
  EXPECT_FLOAT_EQ(alpha, 1);
  EXPECT_FLOAT_EQ(size, 3);
  EXPECT_EQ(calls, "grown ");
  alpha = 0.8f;
  frames(2);
  EXPECT_FLOAT_EQ(alpha, 0.6f);
  EXPECT_TRUE(tween.running());
  frames(1);
  EXPECT_FLOAT_EQ(alpha, 0);
  EXPECT_EQ(calls, "grown gone ");
  EXPECT_FALSE(tween.running());
}

TEST_F(TweenTest, KillStopsHalfwayAndCompleteGoesToTheEnd) {
  auto killed = Sequence().then(fade(1, 1)).call(note("never")).start(panel);
  auto completed = Sequence().then(grow(5, 1)).call(note("done")).start(panel);
  frames(2);
  killed.kill();
  completed.complete();
  EXPECT_FALSE(killed.running() || completed.running());
  EXPECT_FLOAT_EQ(size, 5);
  EXPECT_EQ(calls, "done ");
}

TEST_F(TweenTest, MovesTurnsScalesAndFadesObjects) {
  panel.rect = std::make_unique<RectTransform>();
  SceneObject& icon = panel.addChild("icon");
  const auto half = Quaternion::around({0, 0, 1}, 90);
  Sequence()
      .then(tweenPositionTo(panel, {10, 20, 0}, 0.2))
      .with(turnTo(panel, half, 0.2))
      .with(fadeTo(panel, 0, 0.2))
      .with(scaleTo(icon, 3, 0.2))
      .call(note("done"))
      .start(panel);
  frames(1);
  EXPECT_EQ(panel.local().position, (Vector3{5, 10, 0}));
  EXPECT_NEAR(angleBetween(panel.local().rotation, half), 45, 0.1);
  EXPECT_FLOAT_EQ(panel.rect->alpha, 0.5f);
  EXPECT_FLOAT_EQ(icon.local().scale.y, 2);
  icon.destroyNow();
  frames(1);
  EXPECT_FLOAT_EQ(panel.rect->alpha, 0);
  EXPECT_EQ(calls, "done ");
}

TEST_F(TweenTest, RunsOnGameTimeOrRealTimeAndEndsWithItsObject) {
  clock.scale = 0.001;
  auto game = Sequence().then(fade(1, 0.2)).start(panel);
  auto real = Sequence().then(grow(3, 0.2)).start(panel, RunsOn::RealTime);
  panel.setActive(false);
  frames(2);
  EXPECT_FLOAT_EQ(size, 3);
  EXPECT_TRUE(game.running());
  EXPECT_LT(alpha, 0.01f);
  panel.destroy();
  frames(2);
  EXPECT_FALSE(game.running());
}

TEST_F(TweenTest, RunsOnRealTimeOnScreensUntilItIsReplaced) {
  clock.scale = 0.001;
  panel.rect = std::make_unique<RectTransform>();
  Tween moving = Sequence().then(grow(3, 0.2)).start(panel);
  frames(1);
  EXPECT_FLOAT_EQ(size, 2);
  moving = Sequence().then(fade(1, 0.2)).start(panel);
  frames(2);
  EXPECT_FLOAT_EQ(size, 2);
  EXPECT_FLOAT_EQ(alpha, 1);
}

namespace {
struct Waiter : Component {
  bool done = false;
  Routine<> show() {
    co_await Sequence().wait(0.3).start(object());
    done = true;
  }
};
}  // namespace

TEST_F(TweenTest, CanBeAwaitedByRoutines) {
  auto& waiter = panel.add<Waiter>();
  waiter.start(waiter.show());
  frames(2);
  EXPECT_FALSE(waiter.done);
  frames(2);
  EXPECT_TRUE(waiter.done);
}
