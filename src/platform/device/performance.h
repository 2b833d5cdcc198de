#pragma once
#include <string>
#include <string_view>

#include "engine/fields/fields.h"

// How much the game draws, by what the device can do or by what the player has chosen.
namespace platform {
ENUM(PerformanceLevel, Low, Medium, High)

// A device among others.
struct DeviceStrength {
  int cores = 0, megahertz = 0, megabytes = 0;
  std::string graphics;  // as its driver calls the chip

  int GraphicsPerformanceScore() const;  // by Data/ConfigObjects/GraphicsDeviceTiers
  int DevicePerformanceScore() const;    // the lower, the faster
  PerformanceLevel AssessPerformanceLevel() const;
  bool LowMemoryMode() const { return megabytes < 2048; }
};
DeviceStrength thisDevice();

class PerformanceManager {
 public:
  DeviceStrength device = thisDevice();  // a test puts another in its place

  void Init();                                      // at each boot
  void OverridePerformanceLevel(PerformanceLevel);  // the player's choice, which is kept
  PerformanceLevel DevicePerformanceLevel() const { return m_level; }
  bool LowMemoryMode() const { return device.LowMemoryMode(); }

 private:
  void apply() const;
  PerformanceLevel m_level = PerformanceLevel::High;
};
PerformanceManager& performance();

// The share of the screen's size at which the world is drawn.
float renderScale(PerformanceLevel, bool isLowMemory, float dpi);
}  // namespace platform
