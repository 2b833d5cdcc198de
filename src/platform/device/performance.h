#pragma once
#include <chrono>
#include <map>
#include <string>
#include <string_view>

#include "engine/fields/fields.h"

// How much the game draws, by what the device can do or by what the player has chosen.
namespace platform {
ENUM(PerformanceLevel, Low, Medium, High)

// A device among others.
struct DeviceStrength {
  int cores = 0, megahertz = 0, megabytes = 0;
  std::string graphics;  // as its driver calls the chip, once there is a window

  int GraphicsPerformanceScore() const;  // by Data/ConfigObjects/GraphicsDeviceTiers
  int DevicePerformanceScore() const;    // the lower, the faster
  PerformanceLevel AssessPerformanceLevel() const;
  bool LowMemoryMode() const { return megabytes < 2048; }
};
DeviceStrength thisDevice();

// How long something takes, step by step.
class PerformanceTimer {
 public:
  explicit PerformanceTimer(std::string name) : m_name(std::move(name)) {}
  void LogProgress(std::string_view tag);  // this step has just ended
  void End() const;                        // the log shows a table of all steps, in seconds

 private:
  using Clock = std::chrono::steady_clock;
  std::string m_name, m_steps;
  const Clock::time_point m_begun = Clock::now();
  Clock::time_point m_last = m_begun;
};

class PerformanceManager {
 public:
  DeviceStrength device = thisDevice();  // a test puts another in its place

  void Init();                                      // at each boot
  void OverridePerformanceLevel(PerformanceLevel);  // the player's choice, which is kept
  PerformanceLevel DevicePerformanceLevel() const { return m_level; }
  bool LowMemoryMode() const { return device.LowMemoryMode(); }

  // For developers who look for what is slow:
  //   performance().GetPerformanceTimer("district").LogProgress("houses");
  PerformanceTimer& GetPerformanceTimer(const std::string& timerName);  // begins when it is first asked for
  void ClearTimer(const std::string& timerName);

 private:
  void apply() const;
  std::map<std::string, PerformanceTimer> m_timers;
  PerformanceLevel m_level = PerformanceLevel::High;
};
PerformanceManager& performance();

// The share of the screen's size at which the world is drawn.
float renderScale(PerformanceLevel, bool isLowMemory, float dpi);
}  // namespace platform
