#include "platform/device/performance.h"

#include <gtest/gtest.h>

#include "engine/picture/quality.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"

namespace {
using namespace platform;
using enum PerformanceLevel;
}  // namespace

TEST(PerformanceTest, LevelFollowsProcessorMemoryAndGraphicsCard) {
  const struct {
    DeviceHardware device;
    PerformanceLevel level;
  } devices[] = {
      {{4, 2200, 3072, "something new"}, High},
      {{4, 2200, 1024, ""}, Medium},
      {{2, 1200, 1024, ""}, Low},
      {{8, 2200, 4096, "Adreno (TM) 330"}, Medium},
      {{8, 2200, 4096, "330 by somebody else"}, High},
      // llvmpipe is no graphics card: it draws on the processor. So even a strong device gets only the level
      // Medium.
      {{8, 3000, 16384, "llvmpipe (LLVM 15.0.6, 256 bits)"}, Medium},
  };
  for (auto& [device, level] : devices) {
    EXPECT_EQ(device.AssessPerformanceLevel(), level) << device.graphics << device.DevicePerformanceScore();
  }
  EXPECT_FLOAT_EQ(renderScale(High, false, 480), 400 / 480.f);
  EXPECT_FLOAT_EQ(renderScale(Low, false, 160), 140 / 160.f);
  EXPECT_FLOAT_EQ(renderScale(High, true, 300), 0.75f);
}

TEST(PerformanceTest, TimersLogEachStep) {
  std::string told;
  const Token hearing = listenToLog([&](const LogLine& line) { told += line.text; });
  PerformanceManager manager;
  manager.GetPerformanceTimer("district").LogProgress("houses");
  manager.GetPerformanceTimer("district").End();
  EXPECT_NE(told.find("\ndistrict,houses,0."), told.npos) << told;
  manager.ClearTimer("district");
  told.clear();
  manager.GetPerformanceTimer("district").End();
  EXPECT_TRUE(told.ends_with("REALTIME\n")) << told;
}

TEST(PerformanceTest, LevelThatThePlayerChoseIsSavedAndInvalidOnesAreIgnored) {
  PerformanceManager manager;
  manager.device = {8, 2400, 8192, ""};
  manager.OverridePerformanceLevel(Low);
  EXPECT_FALSE(quality().shadows);
  PerformanceManager next;
  next.device = manager.device;
  next.Init();
  EXPECT_EQ(next.DevicePerformanceLevel(), Low);

  preferences().set("UserQualityLevel", 7);
  next.Init();
  EXPECT_EQ(next.DevicePerformanceLevel(), High);
  EXPECT_TRUE(quality().shadows);
  preferences().remove("UserQualityLevel");
}
