#include "data/looks/menus.h"

#include <algorithm>
#include <stdexcept>

#include "engine/system/log.h"

namespace data {
MenuDatabase::MenuDatabase(std::vector<MenuData> rows) : TypedDatabase(std::move(rows)) {
  for (auto& row : *this) {
    if (GetDefinitionByStringId(row.Id()) != &row) {
      throw std::runtime_error(std::string(table) + ": a second " + row.Id());
    }
  }
}

std::string_view MenuDatabase::GetMenuResource(MenuType menu) const {
  const auto* row = GetDefinitionByStringId(nameOf(menu));
  if (!row) logError("There is no template for the menu " + std::string(nameOf(menu)));
  return row ? std::string_view(row->m_resource) : "";
}
bool MenuDatabase::IsPersistent(MenuType menu) const {
  const auto* row = GetDefinitionByStringId(nameOf(menu));
  return row && row->m_persistent;
}
}  // namespace data
