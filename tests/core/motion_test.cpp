#include "../engine/world.h"
#include "core/motion/animate_tween.h"
#include "core/motion/transform_animation.h"
#include "engine/scene/rect_transform.h"

namespace {
struct MotionTest : testing::Test, World {
  TransformAnimation& animation = make<TransformAnimation>();
  SceneObject& thing = animation.object();

  std::shared_ptr<TransformAnimationTask> task(float duration, float delay = 0) {
    auto made = std::make_shared<TransformAnimationTask>(thing, duration, delay);
    made->EndCallback = [](TransformAnimation& of) { say(of.HasTasks() ? "more" : "last"); };
    return made;
  }
  std::shared_ptr<TransformAnimationTask> wayTo(float x, float duration, float delay = 0) {
    auto made = task(duration, delay);
    made->translate({x, 0, 0}, true);
    return made;
  }
  float x() { return thing.local().position.x; }
  // Runs some frames and returns the object's x after each of them, rounded.
  std::string positionsOf(int count) {
    std::string positions;
    for (; count > 0; --count) {
      frames(1, 0.125);
      positions += std::to_string(int(std::lround(x()))) + " ";
    }
    return positions;
  }
};
}  // namespace

TEST_F(MotionTest, TasksPlayOneAfterTheOther) {
  animation.addTask(wayTo(8, 0.5f));
  animation.addTask(wayTo(0, 0.25f, 0.25f));
  EXPECT_EQ(positionsOf(4), "2 4 6 8 ");
  EXPECT_EQ(heard(), "more");
  EXPECT_EQ(positionsOf(3), "8 4 0 ")
      << "the second task must wait for its delay, and begin where the first has ended";
  EXPECT_EQ(heard(), "last");
}

TEST_F(MotionTest, ATaskGainsAWholeFrameWhenItsDelayEnds) {
  animation.addTask(wayTo(8, 1, 0.0625f));
  EXPECT_EQ(positionsOf(1), "2 ")
      << "the frame counts with 0.125 s, and the 0.0625 s after the delay once more";
  animation.stopAll();
  animation.addTask(wayTo(80, 0, 1));
  EXPECT_EQ(positionsOf(2), "2 2 ") << "a task without a duration must end when its delay begins";
  EXPECT_EQ(heard(), "last");
  animation.addTask(wayTo(80, 0));
  EXPECT_EQ(positionsOf(1), "80 ");
}

TEST_F(MotionTest, TasksCanBePausedStoppedAndReused) {
  const auto way = wayTo(8, 0.5f);
  const int first = animation.addTask(way);
  animation.addTask(wayTo(4, 0.125f));
  EXPECT_EQ(positionsOf(1), "2 ");
  way->scale({}, true);
  EXPECT_EQ(loggedErrors("Cannot modify task after it has been started"), 1)
      << "a task that has begun must refuse changes";
  animation.pause();
  EXPECT_EQ(positionsOf(2), "2 2 ");
  animation.play();
  animation.stopTask(first);
  EXPECT_EQ(positionsOf(1), "4 ");
  EXPECT_EQ(heard(), "last");

  way->reset();
  animation.addTask(way);
  EXPECT_EQ(positionsOf(1), "5 ");
  thing.setActive(false);
  thing.setActive(true);
  EXPECT_FALSE(animation.HasTasks());
  EXPECT_EQ(heard(), "");
}

TEST_F(MotionTest, TasksMoveRotateAndScaleAtTheSameTime) {
  SceneObject& parent = object();
  parent.setLocalScale({2, 2, 2});
  thing.setParent(parent);
  thing.rect = std::make_unique<RectTransform>();
  const auto turn = task(0.5f);
  turn->rotate(Vector3{0, 360, 0}, true);
  turn->scale({4, 4, 4}, false);
  turn->translateToAnchoredPos({8, 0});
  animation.UseFixedUpdate = true;
  frames(1);
  animation.addTask(turn);
  clock.fixedDelta = 0.125;
  frames(2, 0.125);
  EXPECT_NEAR(thing.forward().z, -1, 1e-4) << "after half of its time, the object must have made half a turn";
  frames(2, 0.125);
  EXPECT_NEAR(thing.forward().z, 1, 1e-4);
  EXPECT_NEAR(thing.local().scale.x, 2, 1e-4);
  EXPECT_NEAR(thing.rect->offsetMin.x, 8, 1e-4);
  EXPECT_EQ(heard(), "last");
}

TEST_F(MotionTest, AnimateTweenStartsAtOnceWithZeroAndEndsWithOne) {
  std::vector<float> seen;
  const auto see = [&](float p) { seen.push_back(lerp(10.f, 20.f, p)); };
  animation.start(AnimateTween(&animation, 0.5, see));
  frames(5, 0.125);
  EXPECT_EQ(seen, (std::vector<float>{10, 12.5, 15, 17.5, 20}));
  seen.clear();
  clock.scale = 0;
  animation.start(AnimateTween(&animation, 0.25, see));
  animation.start(AnimateTween(&animation, 0.25, see, RunsOn::RealTime));
  frames(2, 0.2);
  EXPECT_EQ(seen, (std::vector<float>{10, 10, 10, 18, 10, 20})) << "the tween in game time must stand still";
}
