#pragma once
#include <string>

namespace platform {
// What is known of the device. What it does not tell is "unknown".
struct Parameters {
  std::string Language, Locale;  // codes as "en" and "US"
  std::string OS, OsVersion;
  std::string DeviceName, DeviceType, Carrier, AdvertisingID;
  std::string UDID;  // random, and the same as long as the installation lives
  bool IsAdvertisingTrackingEnabled = false;
  int SecurityScore = 0;
};

// Read when they are first asked for, which also counts this start as a session. So does each return from a
// pause.
const Parameters& parameters();
std::pair<std::string, std::string> languageAndRegion();  // of them, known even where nothing can be stored
int SessionCount();
}  // namespace platform
