#include "platform/device/parameters.h"

#include <cstdlib>
#include <optional>
#include <sys/utsname.h>

#include "engine/device/application.h"
#include "engine/formats/bytes.h"
#include "engine/system/files.h"
#include "engine/system/secrets.h"
#include "platform/storage/key_value_storage.h"

namespace platform {
namespace {
const std::string sessionCountKey = "param:sc", unknown = "unknown";

Parameters readDeviceParameters() {
  const auto [language, region] = languageAndRegion();
  utsname system{};
  uname(&system);
  return {.Language = language,
          .Locale = region,
          .OS = system.sysname,
          .OsVersion = system.release,
          .DeviceName = unknown,
          .DeviceType = "phone",
          .Carrier = unknown,
          .AdvertisingID = {},
          .UDID = toHex(installationSecret("device", 16))};
}

void countSession() { deviceStorage().SetValue(sessionCountKey, SessionCount() + 1); }
}  // namespace

// Returns the system's language and region, such as "de" and "AT"; "en" and "unknown" if they are not set.
std::pair<std::string, std::string> languageAndRegion() {
  std::string_view told;
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (told.empty() && value) told = value;
  }
  told = told.substr(0, told.find_first_of(".@"));
  const size_t end = std::min(told.find('_'), told.size());
  // The environment variable may be missing, or "C", which names no language. Then return English.
  if (end < 2 || end > 3) return {"en", unknown};
  return {std::string(told.substr(0, end)), end < told.size() ? std::string(told.substr(end + 1)) : unknown};
}

const Parameters& parameters() {
  struct Known {
    std::filesystem::path home = homeFolder();
    Parameters parameters = readDeviceParameters();
    Subscription onResume = application().paused.connect([](bool paused) {
      if (!paused) countSession();
    });
  };
  static std::optional<Known> known;
  if (!known || known->home != homeFolder()) {
    known.emplace();
    countSession();
  }
  return known->parameters;
}

int SessionCount() { return deviceStorage().TryGetValue<int>(sessionCountKey).value_or(0); }
}  // namespace platform
