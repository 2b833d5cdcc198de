#pragma once
#include "data/enums/menus.h"
#include "data/tables/typed_database.h"

namespace data {
// The template of a menu. A download never replaces this table.
struct MenuData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MenuDatabase";
  MenuType m_menu{};
  ResourcePath m_resource;
  bool m_persistent = false;  // stays in memory once it was opened
  std::string Id() const { return std::string(nameOf(m_menu)); }
  WORDS(m_menu)
  FIELDS(m_menu, m_resource, m_persistent)
};
class MenuDatabase : public TypedDatabase<MenuData> {
 public:
  MenuDatabase() = default;
  explicit MenuDatabase(std::vector<MenuData>);      // two rows for a menu are refused
  std::string_view GetMenuResource(MenuType) const;  // empty, and a line in the log, if there is no row
  bool IsPersistent(MenuType) const;
};
}  // namespace data
