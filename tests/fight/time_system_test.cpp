#include "fight/phases/time_system.h"

#include "fight/commands/gameplay.h"
#include "player/events/gameplay_events.h"
#include "run.h"

namespace GameLogic {
namespace {
struct Time : testing::Test, Run {
  TimeSystem& time = scene.root().addChild("Time").add<TimeSystem>();
  double scaleAfter(int count) {
    frames(count);
    return clock.scale;
  }
};

TEST_F(Time, TheGameStaysPausedUntilAllPausesEnd) {
  std::optional<Token> popup = time.pause(PauseType::TechPopup), same = time.pause(PauseType::TechPopup),
                       request = time.pause(PauseType::RequestManager);
  EXPECT_EQ(scaleAfter(1), 0.001);
  popup.reset();
  EXPECT_TRUE(time.isPausedBy(PauseType::TechPopup)) << "two equal pauses must both end";
  same.reset();
  EXPECT_EQ(scaleAfter(1), 0.001);
  request.reset();
  EXPECT_EQ(scaleAfter(1), 1);
}

TEST_F(Time, CmdPauseTogglesThePause) {
  Binder::TimeSystem = time;
  CmdPause();
  EXPECT_TRUE(time.isPausedBy(PauseType::Default));
  CmdPause();
  EXPECT_FALSE(time.paused());
  Binder::TimeSystem = nullptr;
}

TEST_F(Time, ALessonSlowsTheGameToAStandstill) {
  const Token slow = time.tutorialSlowdown();
  EXPECT_NEAR(scaleAfter(1), 0.9167, 1e-4);
  EXPECT_NEAR(scaleAfter(1), 0.8333, 1e-4);
  EXPECT_NEAR(scaleAfter(9), 0.0833, 1e-4);
  EXPECT_EQ(scaleAfter(1), 0.001);
  EXPECT_EQ(scaleAfter(50), 0.001);
}

TEST_F(Time, AMenuSlowsTheGameDown) {
  std::optional<Token> menu = time.gameplaySlowdown();
  EXPECT_EQ(scaleAfter(1), 0.875);
  EXPECT_EQ(scaleAfter(9), 0.7);
  menu.reset();
  EXPECT_EQ(scaleAfter(1), 1);
}

// Each reason for a pause raises an event when it begins and when it ends, even while the game is paused for
// another reason.
TEST_F(Time, EachReasonForAPauseIsReportedOnce) {
  const auto pauses = gameplayEvents().PauseToggled.connect([](bool on) { say(on ? "pause" : "go"); });
  const auto scales =
      gameplayEvents().TimescaleChanged.connect([](float to) { say(to < 1 ? "slow" : "fast"); });
  std::optional<Token> popup = time.pause(PauseType::TechPopup), same = time.pause(PauseType::TechPopup),
                       request = time.pause(PauseType::RequestManager);
  frames(2);
  popup.reset();
  EXPECT_EQ(heard(), "pause pause slow");
  same.reset();
  time.object().destroyNow();
  request.reset();
  EXPECT_EQ(heard(), "go fast go");
}

// The slow motion is measured in real time. It begins gradually, and a pause in between does not shorten it.
TEST_F(Time, SlowMotionLastsItsTimeInRealSeconds) {
  time.speedCheat(2);
  time.gameplaySlowdownTemp(0.1, 0.3);
  EXPECT_EQ(scaleAfter(3), 0.7);
  EXPECT_EQ(scaleAfter(2), 0.3);
  {
    const Token pause = time.pause(PauseType::Default);
    EXPECT_EQ(scaleAfter(20), 0.001);
  }
  EXPECT_EQ(scaleAfter(3), 0.3);
  EXPECT_EQ(scaleAfter(2), 2);
}

TEST_F(Time, GameTimeCountsOnlyTheFight) {
  frames(10);
  EXPECT_EQ(time.getGameTime(), 0);
  CmdChangeGameplayState(GameplayState::ACTION);
  frames(10);
  EXPECT_NEAR(time.getGameTime(), 0.2, 1e-6);
  const Token pause = time.pause(PauseType::Default);
  frames(100);
  EXPECT_NEAR(time.getGameTime(), 0.22, 0.003);

  // A restart can destroy the TimeSystem during a pause. The game must then run at normal speed.
  time.object().destroyNow();
  EXPECT_EQ(clock.scale, 1);
}
}  // namespace
}  // namespace GameLogic
