#include "online/platform/links.h"

#include <cmath>
#include <malloc.h>

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/dates.h"
#include "engine/formats/utf8.h"
#include "engine/system/address.h"
#include "online/platform/user.h"
#include "platform/device/parameters.h"
#include "platform/device/project_config.h"

namespace backend {
namespace {
// Returns a hash by which the support staff can recognise an account, but with which nobody can log in.
std::string hashed(const std::string& token) { return upperCase(toHex(rawSha256(token))); }
}  // namespace

std::string MoreGames() {
  const auto& project = platform::projectConfig();
  return project.PlatformSite +
         "/services/xpromo/moregames/play?games=" + urlEncode(lowerCase(project.AppShortName));
}

std::string RateGame() {
  const auto& project = platform::projectConfig();
  return project.PlatformSite + "/services/links/play/" + urlEncode(lowerCase(project.AppShortName));
}

std::string urlOnMakersSite(std::string_view path) {
  return platform::projectConfig().PlatformSite + std::string(path);
}

std::string CustomerSupport(const User* user, double now, double uptime) {
  const auto& project = platform::projectConfig();
  const auto& device = platform::parameters();
  const auto* binding = user ? user->PrimaryAuthService() : nullptr;
  const auto memory = mallinfo2();
  return project.SupportSite + urlQuery({{"os", device.OS},
                                         {"osversion", device.OsVersion},
                                         {"device", device.DeviceName},
                                         {"locale", device.Locale},
                                         {"appname", project.AppShortName},
                                         {"bundleversion", project.AppVersion},
                                         {"datetime", formatDate(localDate(now), "dd-MM-yyyy HH:mm")},
                                         {"currentid", std::to_string(user ? user->TrivaneID : 0)},
                                         {"memused", std::to_string(memory.uordblks)},
                                         {"memfree", std::to_string(memory.fordblks)},
                                         {"totalmemused", std::to_string(memory.arena + memory.hblkhd)},
                                         {"uptime", std::to_string(std::llrint(uptime))},
                                         {"advertisingid", device.AdvertisingID},
                                         {"type", binding ? binding->Type : ""},
                                         {"hashedid", binding ? hashed(binding->password()) : ""}});
}
}  // namespace backend
