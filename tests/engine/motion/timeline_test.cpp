#include "engine/motion/timeline.h"

#include "../world.h"
#include "engine/content/resources.h"
#include "engine/motion/animator.h"
#include "engine/scene/copy_object.h"

namespace {
struct TestCrowd : Component {
  void hit() { say("hit"); }
  CALLS(hit)
};

struct TimelineTest : testing::Test, World {
  SceneObject& stage = *resources().instantiate("Prefabs/Leave", scene.root());
  Timeline& timeline = *stage.findHere<Timeline>();
  SceneObject& streaks = *stage.child("Streaks");
  Subscription news = timeline.timedLineEvents.connect(
      [](const std::string& name, const std::string& text) { say(name + (text.empty() ? "" : ":" + text)); });
  Subscription sound =
      cueEvents().sound.connect([](const Cue& cue) { say("sound " + cue.name + "@" + cue.object->name); });
  Subscription effect = cueEvents().effect.connect([](const Cue& cue) { say("effect " + cue.name); });

  TimelineTest() { stage.add<TestCrowd>(); }
  Animator& monster() {
    SceneObject& object = this->object(false);
    object.name = "Dino";
    object.add<Model>().file = "Models/Monsters/dino";
    object.add<Animator>().graph = "Animations/Moves";
    object.setActive(true);
    return *object.findHere<Animator>();
  }
};
}  // namespace

TEST_F(TimelineTest, PlaysItsLinesOnceAndInOrder) {
  timeline.showFirstFrame();
  frames(3, 0.1);
  EXPECT_FALSE(timeline.isPlaying());
  EXPECT_EQ(heard(), "");
  EXPECT_FLOAT_EQ(streaks.local().scale.x, 1);

  timeline.play();
  EXPECT_TRUE(timeline.isPlaying());
  EXPECT_EQ(heard(), "Begin") << "the first line must play at once";
  frames(3, 0.1);
  EXPECT_FLOAT_EQ(streaks.local().scale.x, 1.72f);
  EXPECT_EQ(heard(), "effect Dust sound Leap@Monster");
  clock.longestFrame = 10;
  frames(1, 5);  // a single frame of 5 s must still play all remaining lines of the timeline
  EXPECT_EQ(heard(), "sound Cheer@Crowd hit StartFog:0.6 MonsterLeft");
  EXPECT_FALSE(timeline.isPlaying());
  EXPECT_FLOAT_EQ(streaks.local().scale.x, 3);
  EXPECT_FLOAT_EQ(stage.child("Monster")->local().position.z, 4);

  timeline.play();
  frames(1, 5);
  EXPECT_EQ(heard(), "Begin effect Dust sound Leap@Monster sound Cheer@Crowd hit StartFog:0.6 MonsterLeft");
}

TEST_F(TimelineTest, BoundActorsGetTheirParametersBack) {
  auto& dino = monster();
  auto &drum = object(), &horn = object();
  drum.name = "Drum", horn.name = "Horn";
  horn.add<TestCrowd>();
  timeline.SetAudioSourceForTrack({drum, horn, drum});
  timeline.bindActor("Monster", dino.object());
  dino.set("State", 2);
  timeline.play();
  frames(2, 0.1);
  EXPECT_EQ(dino.get("AttackIndex"), 1);
  frames(1, 0.1);
  EXPECT_EQ(dino.state().name, "Attack1");
  frames(3, 0.1);
  EXPECT_EQ(dino.get("AttackIndex"), 0);
  EXPECT_EQ(dino.get("State"), 2);
  EXPECT_FLOAT_EQ(dino.object().local().position.z, 4);
  EXPECT_EQ(heard(), "Begin effect Dust sound Leap@Dino sound Cheer@Horn hit StartFog:0.6");

  timeline.stop();
  timeline.play();
  frames(3, 0.1);
  EXPECT_EQ(dino.get("State"), 1);
  stage.setActive(false);
  EXPECT_EQ(dino.get("State"), 2)
      << "the actor must get its parameters back even if the cutscene is ended early";
  EXPECT_FALSE(timeline.isPlaying());
  timeline.play();
  EXPECT_FALSE(timeline.isPlaying()) << "play() must do nothing while the object is inactive";
}

TEST_F(TimelineTest, GoesOnWithoutItsActorsAndCameras) {
  auto& dino = monster();
  timeline.bindActor("Monster", dino.object());
  timeline.play();
  dino.object().destroyNow();
  frames(20, 0.1);
  EXPECT_EQ(heard(), "Begin sound Cheer@Crowd hit StartFog:0.6 MonsterLeft");
  EXPECT_FALSE(timeline.isPlaying());
  EXPECT_EQ(loggedErrors("there is no object 'Monster' below Leave"), 2)
      << "each of the two lines with the missing actor must be logged, once";

  timeline.timed.front().camera = "Nowhere";
  timeline.showFirstFrame();
  timeline.play();
  EXPECT_EQ(heard(), "Begin");
  EXPECT_EQ(loggedErrors("there is no object 'Nowhere' below Leave"), 1);
  EXPECT_EQ(loggedErrors("there is no object 'Monster' below Leave"), 2);
}

TEST_F(TimelineTest, ActorsRunOnTheClockOfTheTimeline) {
  auto& dino = monster();
  clock.scale = 0.001;
  timeline.runsOn = RunsOn::RealTime;
  timeline.bindActor("Monster", dino.object());
  timeline.play();
  EXPECT_EQ(dino.runsOn, RunsOn::RealTime);
  frames(20, 0.1);
  EXPECT_FALSE(timeline.isPlaying());
  EXPECT_EQ(dino.runsOn, RunsOn::GameTime);
}

TEST_F(TimelineTest, CopiesPlayTheSame) {
  SceneObject& copy = copyObject(stage, scene.root());
  copy.add<TestCrowd>();
  copy.findHere<Timeline>()->play();
  frames(6, 0.1);
  EXPECT_FLOAT_EQ(copy.child("Streaks")->local().scale.x, 3);
  EXPECT_FLOAT_EQ(streaks.local().scale.x, 1);
  heard();
}

TEST_F(TimelineTest, CanBePausedMovedAndRunOnRealTime) {
  clock.scale = 0.001;
  timeline.runsOn = RunsOn::RealTime;
  timeline.play();
  frames(1, 0.1);
  timeline.pause();
  frames(5, 0.1);
  EXPECT_NEAR(timeline.time(), 0.1, 1e-9);
  timeline.play();
  timeline.setTime(0.8);
  EXPECT_FLOAT_EQ(streaks.local().scale.x, 3);
  frames(1, 0.1);
  EXPECT_EQ(heard(), "Begin hit StartFog:0.6 MonsterLeft") << "setTime() must skip the sounds on the way";
  timeline.setTime(0.1);
  frames(5, 0.1);
  EXPECT_EQ(heard(), "") << "going back must not repeat any line";
  frames(4, 0.1);
  EXPECT_FALSE(timeline.isPlaying());
}
