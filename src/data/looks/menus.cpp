#include "data/looks/menus.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/system/log.h"

namespace data {
namespace {
void checkMenuTemplatesExist(Resources& content) {
  const MenuDatabase menus(content.table<MenuData>(MenuData::table));
  for (auto& row : menus) checkNamesExist({{"resource", menus.GetMenuResource(row.m_menu)}});
}
const bool registeredAtStart = registerTableRule(MenuData::table, checkMenuTemplatesExist);
}  // namespace

MenuDatabase::MenuDatabase(std::vector<MenuData> rows) : TypedDatabase(std::move(rows)) {
  for (auto& row : *this) {
    if (GetDefinitionByStringId(row.Id()) != &row) {
      throw std::runtime_error("there are two rows for " + row.Id());
    }
  }
}

std::string MenuDatabase::GetMenuResource(MenuType menu) const {
  const std::string name(nameOf(menu));
  if (GetDefinitionByStringId(name)) return "Prefabs/UI/Menus/" + name;
  logError("MenuDatabase has no menu " + name);
  return "";
}
bool MenuDatabase::IsPersistent(MenuType menu) const {
  const auto* row = GetDefinitionByStringId(nameOf(menu));
  return row && row->m_persistent;
}
}  // namespace data
