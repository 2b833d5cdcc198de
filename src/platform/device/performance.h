#pragma once
#include <chrono>
#include <map>
#include <string>
#include <string_view>

#include "engine/fields/fields.h"

// Decides how detailed the game's image is, depending on the device and the player's choice.
namespace platform {
ENUM(PerformanceLevel, Low, Medium, High)

using Slowness = int;  // a higher value means a slower device

// The hardware of a device, from which its PerformanceLevel is computed.
struct DeviceHardware {
  int cores = 0, megahertz = 0, megabytes = 0;
  std::string graphics;  // name of the graphics chip; empty: unknown

  // Despite the name, a high score means a slow graphics chip. 0 means a fast or unknown one.
  Slowness GraphicsPerformanceScore() const;
  Slowness DevicePerformanceScore() const;  // a lower score means a faster device
  PerformanceLevel AssessPerformanceLevel() const;
  bool LowMemoryMode() const { return megabytes < 2048; }
};
DeviceHardware readDeviceHardware();

// Measures how long something takes, step by step.
class PerformanceTimer {
 public:
  explicit PerformanceTimer(std::string name) : m_name(std::move(name)) {}
  // Records how long a step has taken; call it at the end of each step. `tag` is the name of the step.
  void LogProgress(std::string_view tag);
  void End() const;  // logs the steps from LogProgress(), each with its seconds

 private:
  using Clock = std::chrono::steady_clock;
  std::string m_name, m_steps;
  const Clock::time_point m_begun = Clock::now();
  Clock::time_point m_last = m_begun;
};

class PerformanceManager {
 public:
  // The hardware of this device. Tests and the option --device set another one.
  DeviceHardware device = readDeviceHardware();

  // Sets the performance level that the player has chosen; if he has chosen none, one that suits the device.
  void Init();
  // Sets the performance level that the player has chosen, and stores it.
  void OverridePerformanceLevel(PerformanceLevel);
  PerformanceLevel DevicePerformanceLevel() const { return m_level; }
  bool LowMemoryMode() const { return device.LowMemoryMode(); }

  // Returns the timer with this name; the first call starts it. Nothing in the game uses timers yet.
  PerformanceTimer& GetPerformanceTimer(const std::string& timerName);
  void ClearTimer(const std::string& timerName);

 private:
  void applyQuality() const;
  std::map<std::string, PerformanceTimer> m_timers;
  PerformanceLevel m_level = PerformanceLevel::High;
};
PerformanceManager& performance();

// Returns the resolution for the 3D world, as a share of the screen's.
float renderScale(PerformanceLevel, bool isLowMemory, float dpi);
}  // namespace platform
