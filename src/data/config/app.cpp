#include "data/config/app.h"

#include "data/localisation/localisation.h"

namespace App::ConfigApp {
bool IsChina() {
  static std::optional<bool> known;
  if (!known && data::localisation().IsLoaded()) {
    known = data::localisation().SelectedLanguage().Identifier.starts_with("Chinese");
  }
  return known.value_or(false);
}
}  // namespace App::ConfigApp
