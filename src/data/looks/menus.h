#pragma once
#include "data/enums/menu_type.h"
#include "data/tables/typed_database.h"

namespace data {
// A menu, which is created from the template of the same name. Downloaded content cannot replace the table of
// menus.
struct MenuData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MenuDatabase";
  MenuType m_menu{};
  // Whether the closed menu stays in memory even if the device has little of it.
  bool m_persistent = false;
  std::string Id() const { return std::string(nameOf(m_menu)); }
  WORDS(m_menu)
  FIELDS(m_menu, m_persistent)
};
class MenuDatabase : public TypedDatabase<MenuData> {
 public:
  MenuDatabase() = default;
  explicit MenuDatabase(std::vector<MenuData>);  // throws if there are two rows for the same menu
  // Returns the name of the menu's template. If the menu has no row, this logs an error and returns an empty
  // text.
  std::string GetMenuResource(MenuType) const;
  bool IsPersistent(MenuType) const;
};

// A line of the credits.
struct CreditsData {
  static constexpr std::string_view table = "Data/DatabaseObjects/CreditsDatabase";
  ENUM_MEMBER(EntryType, NONE, Name = 1, Title = 2, Space = 4, Copyright = 8)
  // The text of this line of the credits; for a title, the key of the text. An empty line has a unique name
  // instead.
  FreeText m_id;
  EntryType m_type = EntryType::Name;
  friend bool operator==(const CreditsData&, const CreditsData&) = default;
  WORDS(m_id, m_type)
  FIELDS(m_id, m_type)
};
class CreditsDatabase : public TypedDatabase<CreditsData> {
 public:
  using TypedDatabase::TypedDatabase;
  // Removes repeated lines of the credits, and returns whether there were any. Nothing uses it yet.
  bool DeleteDuplicates();
};
}  // namespace data
