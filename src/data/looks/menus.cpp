#include "data/looks/menus.h"

#include <algorithm>
#include <stdexcept>

#include "engine/system/log.h"

namespace data {
MenuDatabase::MenuDatabase(std::vector<MenuData> rows) : TypedDatabase(std::move(rows)) {
  for (auto& row : *this) {
    if (GetDefinitionByStringId(row.Id()) != &row) {
      throw std::runtime_error("a second " + row.Id());
    }
  }
}

std::string MenuDatabase::GetMenuResource(MenuType menu) const {
  const std::string name(nameOf(menu));
  if (GetDefinitionByStringId(name)) return "Prefabs/UI/Menus/" + name;
  logError("There is no menu " + name);
  return "";
}
bool MenuDatabase::IsPersistent(MenuType menu) const {
  const auto* row = GetDefinitionByStringId(nameOf(menu));
  return row && row->m_persistent;
}
}  // namespace data
