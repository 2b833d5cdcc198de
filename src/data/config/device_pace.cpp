#include "data/config/device_pace.h"

#include "data/config/app.h"
#include "engine/scene/clock.h"
#include "engine/system/preferences.h"

namespace App::DeviceQuality {
namespace {
constexpr auto key = "batterysave";
}

bool BatterySaveMode() { return preferences().get(key, 0) != 0; }

void setBatterySaveMode(bool on, Clock& fightClock) {
  preferences().set(key, int(on));
  RefreshDeviceFramerate(fightClock);
}

void RefreshDeviceFramerate(Clock& clock) {
  const bool isSlow = BatterySaveMode() || ConfigDevice::DeviceQuality() == DeviceQualityType::Low;
  clock.fixedDelta = isSlow ? 0.04 : 0.02;
  clock.longestFrame = isSlow ? 0.3 : 0.2;
}
}  // namespace App::DeviceQuality
