#pragma once
#include "engine/fields/fields.h"

namespace platform {
// What a build tells about itself, and the addresses it leads to: content/ProjectConfig.txt.
struct ProjectConfig {
  static constexpr std::string_view resource = "ProjectConfig";
  FreeText AppName, AppShortName, AppVersion, BuildNumber, BundleIdentifier;
  FreeText PlatformSite;  // of the maker's other games and of ratings
  FreeText SupportSite;
  FreeText StoreAddress;                 // where a newer version is found
  FreeText PromotionSite;                // is asked for the maker's other games; empty: nobody is
  FreeText AttributionKey;               // by which the attribution service knows the maker
  bool AttributionDebugLogging = false;  // it tells what it does
  FIELDS(AppName, AppShortName, AppVersion, BuildNumber, BundleIdentifier, PlatformSite, SupportSite,
         StoreAddress, PromotionSite, AttributionKey, AttributionDebugLogging)
};

// Whether there is such a place: the names below .invalid are kept free for what has none yet.
bool isRealUrl(std::string_view address);

const ProjectConfig& projectConfig();  // read when it is first asked for
}  // namespace platform
