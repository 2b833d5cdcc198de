#pragma once
#include <string>

namespace platform {
// Properties of the device. Texts that the device does not provide can be "unknown" or empty.
struct Parameters {
  std::string Language, Locale;  // codes such as "en" and "US"
  std::string OS, OsVersion;
  std::string DeviceName, DeviceType, Carrier, AdvertisingID;
  std::string UDID;  // random id of this installation, which never changes
  bool IsAdvertisingTrackingEnabled = false;
  int SecurityScore = 0;
};

const Parameters& parameters();
// Returns Language and Locale. Unlike parameters(), it writes nothing to the disk, so it works even if the
// disk is full.
std::pair<std::string, std::string> languageAndRegion();
// Returns how often the player has started the game or returned to it. A start counts when parameters() is
// first called.
int SessionCount();
}  // namespace platform
