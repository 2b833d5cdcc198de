#include "platform/device/project_config.h"

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace platform {
namespace {
[[maybe_unused]] const bool registeredAtStart = registerRecordToCheck<ProjectConfig>(ProjectConfig::resource);
}

bool isNotPlaceholderUrl(std::string_view address) {
  const size_t host = address.find("://");
  if (host == address.npos) return false;
  address = address.substr(host + 3);
  return !address.substr(0, address.find('/')).ends_with(".invalid");
}

const ProjectConfig& projectConfig() {
  static const auto config = resources().load<ProjectConfig>(ProjectConfig::resource);
  return config;
}
}  // namespace platform
