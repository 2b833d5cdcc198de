#include "data/config/app.h"

#include "data/localisation/localisation.h"
#include "platform/device/device_class.h"
#include "platform/device/project_config.h"

namespace App {
std::string_view ConfigApp::BundleVersion() { return platform::projectConfig().AppVersion; }

bool ConfigApp::IsChina() {
  static std::optional<bool> known;
  if (!known && data::localisation().IsLoaded()) {
    known = data::localisation().SelectedLanguage().Identifier.starts_with("Chinese");
  }
  return known.value_or(false);
}

// Returns Low for weak devices, and otherwise Med. Only CHEAT_SIMULATE_DEVICE_QUALITY can make it High.
DeviceQualityType ConfigDevice::DeviceQuality() {
  using enum DeviceQualityType;
  if (ConfigApp::CHEAT_SIMULATE_DEVICE_QUALITY != Auto) return ConfigApp::CHEAT_SIMULATE_DEVICE_QUALITY;
  return platform::deviceClass() == platform::AndroidDeviceClassification::LowEnd ? Low : Med;
}
}  // namespace App
