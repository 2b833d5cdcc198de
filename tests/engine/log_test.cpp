#include "engine/system/log.h"

#include <thread>

TEST(Log, AddsAStackTraceToErrors) {
  std::vector<LogLine> lines;
  const Token hearing = listenToLog([&](const LogLine& line) { lines.push_back(line); });
  logInfo("all is well");
  const std::string here = "tests/engine/log_test.cpp:" + std::to_string(__LINE__ + 1);
  logError("nothing is");
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_EQ(lines[0].stack, "");
  EXPECT_EQ(lines[1].text, "nothing is");
  EXPECT_EQ(loggedErrors("nothing is"), 1);
  EXPECT_NE(lines[1].stack.find(here), std::string::npos) << lines[1].stack;
}

TEST(Log, ListenersGetLinesOfAllThreadsUntilTheirTokenIsReleased) {
  testing::internal::CaptureStderr();
  std::atomic<bool> ends = false;
  std::jthread other([&] {
    while (!ends) logInfo("busy");
  });
  for (int i = 0; i < 50; ++i) {
    auto heard = std::make_unique<std::atomic<int>>(0);
    Token hearing = listenToLog([&](const LogLine&) { ++*heard; });
    while (*heard < 2) std::this_thread::yield();
    hearing.release();
    heard = nullptr;
  }
  ends = true;
  other.join();
  EXPECT_TRUE(testing::internal::GetCapturedStderr().starts_with("busy\n"));
}

TEST(Log, SurvivesListenersThatLogOrThrow) {
  int heard = 0;
  const Token bad = listenToLog([](const LogLine&) {
    logInfo("did you hear?");
    throw std::runtime_error("no ears");
  });
  const Token good = listenToLog([&](const LogLine&) { ++heard; });
  logInfo("hello");
  logInfo("hello");
  EXPECT_EQ(heard, 2);
}
