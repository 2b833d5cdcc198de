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

// All tables of the game.
//   for (auto& monster : databases.GetDatabase<MonsterDatabase>()) …
class DatabaseSystem {
 public:
  // Reads them all. A table that is missing or does not read right throws an error that names it.
  explicit DatabaseSystem(Resources&);

  template <class Table>
  const Table& GetDatabase() const {
    return *static_cast<const Table*>(m_tables.at(slot<Table>()).get());
  }
  const MapDatabase& GetMapDatabase(Campaign) const;
  const BossListDatabase& GetBossListDatabase(Campaign) const;
  const CitiesDatabase& GetCitiesDatabase(Campaign) const;

 private:
  static size_t newSlot();
  template <class Table>
  static size_t slot() {
    static const size_t slot = newSlot();
    return slot;
  }

  std::vector<std::shared_ptr<const void>> m_tables;
};
}  // namespace data
