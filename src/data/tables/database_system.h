#pragma once
#include <memory>
#include <vector>

#include "engine/fields/fields.h"

class Resources;

namespace data {
class MapDatabase;
class BossListDatabase;
class CitiesDatabase;

// Where somebody plays. The tutorial and boss hunts have districts, bosses and cities of their own.
ENUM(Campaign, Story, Tutorial, BossHunt)

// Reads a table whole.
using TableReader = std::shared_ptr<const void> (*)(Resources&);

// All tables of the game: those that each subject's tables.cpp names.
//   for (auto& monster : databases.GetDatabase<MonsterDatabase>()) …
class DatabaseSystem {
 public:
  // Reads them all. A table that is missing or does not read right throws an error that names it.
  explicit DatabaseSystem(Resources&);

  template <class Table>
  const Table& GetDatabase() const {
    return *static_cast<const Table*>(find(slot<Table>(), Table::table));
  }
  const MapDatabase& GetMapDatabase(Campaign) const;
  // Whoever is new learns in the tutorial's districts.
  bool isTutorialDistrict(int district, bool hasBegunAnew, bool knowsEverything) const;
  const BossListDatabase& getBossListDatabase(Campaign) const;
  const CitiesDatabase& GetCitiesDatabase(Campaign) const;

 private:
  template <class Table>
  friend bool registerTable();
  static size_t newSlot();
  static void add(size_t slot, TableReader);
  const void* find(size_t slot, std::string_view table) const;  // throws if no tables.cpp names it
  template <class Table>
  static size_t slot() {
    static const size_t slot = newSlot();
    return slot;
  }

  std::vector<std::shared_ptr<const void>> m_tables;
};
}  // namespace data
