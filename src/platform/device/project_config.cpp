#include "platform/device/project_config.h"

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace platform {
namespace {
[[maybe_unused]] const bool known = describeRecord<ProjectConfig>(ProjectConfig::resource);
}

const ProjectConfig& projectConfig() {
  static const auto config = resources().load<ProjectConfig>(ProjectConfig::resource);
  return config;
}
}  // namespace platform
