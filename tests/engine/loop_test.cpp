#include "engine/loop/loop.h"

#include <chrono>
#include <csignal>
#include <gtest/gtest.h>

#include "engine/device/application.h"
#include "engine/system/files.h"

namespace {
struct MainLoops : testing::Test {
  Clock clock;
  Scene scene{clock};

  // Runs the loop, which calls `see` before each frame and also in the background. The loop ends after
  // `times` calls at the latest.
  void run(const Options& options, int times, std::function<void(int time)> see) {
    Loop loop(scene, options);
    int time = 0;
    loop.beforeFrame.push_back([&] {
      if (++time == times) application().quit();
      see(time);
    });
    // An earlier test may have set `ends`. The loop would then end at once.
    application().ends = false;
    loop.run();
    application().ends = false;
  }
  static double now() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
  }
};
}  // namespace

TEST(Options, DocumentationMatchesHelp) {
  EXPECT_EQ(readFile("docs/options.txt"), usage())
      << "docs/options.txt is old; run: build/check/ironpace --help >docs/options.txt";
}

TEST_F(MainLoops, RunNoFramesInTheBackground) {
  run({}, 10, [](int time) {
    if (time == 3) application().paused(true);
    if (time == 8) application().paused(false);
  });
  EXPECT_EQ(clock.frame, 5) << "only the frames 1, 2, 3, 9 and 10 must run";
}

TEST_F(MainLoops, RunAtAHigherFrameRateWhileTheGameLoads) {
  double shortest = 1;
  const Token loading = raisedFrameRate().hold();
  run({}, 30, [&](int time) {
    if (time > 2) shortest = std::min(shortest, clock.unscaledDelta);
  });
  EXPECT_LT(shortest, 1.0 / 60);
}

TEST_F(MainLoops, RunInTheBackgroundUntilSavesAreDone) {
  Token save;
  double gameTime = 0;
  run({}, 8, [&](int time) {
    if (time == 2) save = application().unfinishedSaves.hold(), application().paused(true);
    if (time == 3) gameTime = clock.time;
    if (time != 5) return;
    EXPECT_LT(clock.time - gameTime, 0.001) << "game time must almost stand still during the save";
    save.release();
  });
  EXPECT_EQ(clock.frame, 5);
}

// The system clock jumps when the computer has slept, or when somebody sets the clock.
TEST_F(MainLoops, TreatAJumpOfTheSystemClockAsAnAbsence) {
  std::string heard;
  const auto hears = application().paused.connect([&](bool away) {
    heard += away ? "away" : std::abs(clock.utc - now()) < 1 ? ", back today; " : ", back at another time; ";
  });
  run({}, 8, [&](int time) {
    if (time == 3) clock.utc -= 8 * 3600;
    if (time == 5) clock.utc += 3600;
    if (time == 7) EXPECT_EQ(heard, "away, back today; away, back today; ");
  });
}

// While the game still saves in the background, a clock jump must not count as a return: the phone may have
// slept, and the player is still away.
TEST_F(MainLoops, StayInTheBackgroundWhenTheSystemClockJumps) {
  Token save = application().unfinishedSaves.hold();
  std::string heard;
  const auto hears = application().paused.connect([&](bool away) { heard += away ? "away " : "back "; });
  run({}, 8, [&](int time) {
    if (time == 2) application().paused(true);
    if (time == 4) clock.utc -= 3600;
    if (time == 6) EXPECT_EQ(heard, "away ");
    if (time == 7) save.release(), application().paused(false);
  });
}

TEST_F(MainLoops, QuitOnSigterm) {
  int quits = 0;
  const auto hears = application().quitting.connect([&] { ++quits; });
  run({}, 100, [](int time) {
    if (time == 3) std::raise(SIGTERM);
  });
  EXPECT_EQ(quits, 1);
  EXPECT_LT(clock.frame, 10);
}

TEST_F(MainLoops, GoOnAfterSigpipeAndUnderNohupAfterSighup) {
  std::signal(SIGHUP, SIG_IGN);  // SIGHUP is ignored, as for a program that `nohup` has started
  run({}, 10, [](int time) {
    if (time == 3) std::raise(SIGHUP);
    if (time == 5 || time == 6) std::raise(SIGPIPE);
  });
  EXPECT_EQ(std::signal(SIGHUP, SIG_DFL), SIG_IGN);
  EXPECT_EQ(clock.frame, 10);
}

TEST_F(MainLoops, TakeTheDateFromTheSystemOrFromTheOptionUtc) {
  // Set the game's clock back. The date must still be that of the system.
  run({}, 2, [this](int) { clock.unscaledTime -= 3; });
  EXPECT_NEAR(clock.utc, now(), 1);
  clock.unscaledTime = 0;
  run({.headless = true, .utc = 1000}, 31, [](int) {});
  EXPECT_NEAR(clock.utc, 1001, 0.05);
}
