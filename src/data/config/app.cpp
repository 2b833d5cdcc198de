#include "data/config/app.h"

#include "data/localisation/localisation.h"
#include "platform/device/project_config.h"

namespace App::ConfigApp {
std::string_view BundleVersion() { return platform::projectConfig().AppVersion; }

bool IsChina() {
  static std::optional<bool> known;
  if (!known && data::localisation().IsLoaded()) {
    known = data::localisation().SelectedLanguage().Identifier.starts_with("Chinese");
  }
  return known.value_or(false);
}
}  // namespace App::ConfigApp
