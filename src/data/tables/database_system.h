#pragma once
#include <memory>
#include <vector>

#include "engine/fields/fields.h"

class Resources;

namespace data {
class MapDatabase;
class BossListDatabase;
class CitiesDatabase;

// What the player is playing. The tutorial and boss hunts have districts, bosses and cities of their own.
ENUM(Campaign, Story, Tutorial, BossHunt)

// A function that reads a whole table from the content.
using TableReader = std::shared_ptr<const void> (*)(Resources&);

// All tables of the game. registerTables() adds them, for example in data/world/tables.cpp.
//   for (auto& monster : databases.GetDatabase<MonsterDatabase>()) …
class DatabaseSystem {
 public:
  // Reads all tables. If one is missing or has an error, this throws an error that names the table.
  explicit DatabaseSystem(Resources&);

  template <class Table>
  const Table& GetDatabase() const {
    return *static_cast<const Table*>(tableAt(slotOf<Table>(), Table::table));
  }
  const MapDatabase& GetMapDatabase(Campaign) const;
  // Whether this district is in the tutorial. After a prestige or the lesson "Unlock Everything", none is.
  bool isTutorialDistrict(int district, bool hasPrestiged, bool hasUnlockedEverything) const;
  const BossListDatabase& getBossListDatabase(Campaign) const;
  const CitiesDatabase& GetCitiesDatabase(Campaign) const;

 private:
  template <class Table>
  friend bool registerTable();
  static size_t newSlot();
  static void add(size_t slot, TableReader);
  // Returns the table in this slot. Throws if it is not registered.
  const void* tableAt(size_t slot, std::string_view nameForErrors) const;
  template <class Table>
  static size_t slotOf() {
    static const size_t slot = newSlot();
    return slot;
  }

  std::vector<std::shared_ptr<const void>> m_tables;
};
}  // namespace data
