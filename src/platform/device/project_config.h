#pragma once
#include "engine/fields/fields.h"

namespace platform {
// The names, the version and the web addresses of this build, from content/ProjectConfig.txt.
struct ProjectConfig {
  static constexpr std::string_view resource = "ProjectConfig";
  FreeText AppName, AppShortName, AppVersion, BuildNumber, BundleIdentifier;
  FreeText PlatformSite;  // the maker's web site, which shows its other games and where to rate this one
  FreeText SupportSite;
  FreeText StoreAddress;                 // page where players get a newer version
  FreeText PromotionSite;                // server for ads of the maker's other games; empty: no such ads
  FreeText AttributionKey;               // key for the service that knows which ad has brought the player
  bool AttributionDebugLogging = false;  // logs what the attribution service answers
  FIELDS(AppName, AppShortName, AppVersion, BuildNumber, BundleIdentifier, PlatformSite, SupportSite,
         StoreAddress, PromotionSite, AttributionKey, AttributionDebugLogging)
};

// Whether this is a real URL. Addresses that are not known yet have a placeholder, whose host ends with
// ".invalid".
bool isNotPlaceholderUrl(std::string_view address);

const ProjectConfig& projectConfig();  // reads ProjectConfig.txt at the first call
}  // namespace platform
