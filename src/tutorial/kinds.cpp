#include "tutorial/kinds.h"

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
}  // namespace Tutorial
