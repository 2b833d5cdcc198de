#include "tutorial/kinds.h"

#include <stdexcept>

#include "engine/content/did_you_mean.h"
#include "engine/system/type_name.h"

namespace Tutorial {
std::string kindName(const std::type_info& type) {
  std::string name = typeName(type);
  name.erase(0, name.rfind(':') + 1);
  for (const std::string_view ending : {"Condition", "Action"}) {
    if (name.ends_with(ending)) name.resize(name.size() - ending.size());
  }
  return name;
}

void throwUnknownKind(std::string_view wrong, std::span<const std::string> known) {
  throw std::runtime_error("there is no kind '" + std::string(wrong) + "'" +
                           didYouMean(wrong, {known.begin(), known.end()}));
}
}  // namespace Tutorial
