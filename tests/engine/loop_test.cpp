#include "engine/loop/loop.h"

#include <chrono>
#include <csignal>
#include <gtest/gtest.h>

#include "engine/device/application.h"
#include "engine/system/files.h"

namespace {
struct Loops : testing::Test {
  Clock clock;
  Scene scene{clock};

  // Calls `see` before each frame, and also while none comes, until it has been called so often.
  void run(const Options& options, int times, std::function<void(int time)> see) {
    Loop loop(scene, options);
    int time = 0;
    loop.beforeFrame.push_back([&] {
      if (++time == times) application().quit();
      see(time);
    });
    application().ends = false;  // of whoever ran before
    loop.run();
    application().ends = false;
  }
  static double now() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
  }
};
}  // namespace

TEST(Options, AreListedInTheFileThatPlayPrints) {
  EXPECT_EQ(readFile("docs/options.txt"), usage()) << "build/check/ironpace --help >docs/options.txt";
}

TEST_F(Loops, StandStillWhileTheGameIsPutAway) {
  run({}, 10, [](int time) {
    if (time == 3) application().paused(true);
    if (time == 8) application().paused(false);
  });
  EXPECT_EQ(clock.frame, 5) << "the third frame had begun, the ninth and tenth follow";
}

TEST_F(Loops, FinishWhatIsUnderWayBeforeTheyStandStill) {
  Token save;
  run({}, 8, [&](int time) {
    if (time == 2) save = application().unfinishedSaves.hold(), application().paused(true);
    if (time == 5) save.release();
  });
  EXPECT_EQ(clock.frame, 5);
  EXPECT_LT(clock.time, 0.2) << "the fight waits while the save is under way";
}

// The computer has slept meanwhile, or its clock was set.
TEST_F(Loops, TakeALeapOfTheCalendarForAnAbsence) {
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

// A save is under way in the pocket, and the phone falls asleep over it: that brings nobody back.
TEST_F(Loops, StayAwayThroughALeapOfTheCalendar) {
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

TEST_F(Loops, EndWhenTheyAreToldTo) {
  int quits = 0;
  const auto hears = application().quitting.connect([&] { ++quits; });
  run({}, 100, [](int time) {
    if (time == 3) std::raise(SIGTERM);
  });
  EXPECT_EQ(quits, 1);
  EXPECT_LT(clock.frame, 10);
}

TEST_F(Loops, GoOnWithoutTheirTerminalOrReaderIfToldSo) {
  std::signal(SIGHUP, SIG_IGN);  // as `nohup` does
  run({}, 10, [](int time) {
    if (time == 3) std::raise(SIGHUP);
    if (time == 5 || time == 6) std::raise(SIGPIPE);
  });
  EXPECT_EQ(std::signal(SIGHUP, SIG_DFL), SIG_IGN);
  EXPECT_EQ(clock.frame, 10);
}

TEST_F(Loops, KeepTheCalendarOfThePlayerOrThatOfTheFrames) {
  run({}, 2, [this](int) { clock.unscaledTime -= 3; });  // as if frames had been too long
  EXPECT_NEAR(clock.utc, now(), 1);
  clock.unscaledTime = 0;
  run({.headless = true, .utc = 1000}, 31, [](int) {});
  EXPECT_NEAR(clock.utc, 1001, 0.05);
}
