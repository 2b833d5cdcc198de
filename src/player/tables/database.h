#pragma once
#include "data/tables/database_system.h"
#include "player/binder.h"

namespace GameLogic {
// Returns a table of the running game: database<data::MonsterDatabase>()
template <class Table>
const Table& database() {
  return Binder::Databases->GetDatabase<Table>();
}

// Replaces all tables. Call it only while there is no player: his monsters point into the old tables, which
// are freed.
inline void LoadRemoteData(Resources& from) {
  Binder::Databases = std::make_shared<const data::DatabaseSystem>(from);
}

// Returns the row with this id, or null: tableRow<data::CostDatabase>("cost_gacha_single")
template <class Table>
const typename Table::RowType* tableRow(std::string_view id) {
  return database<Table>().GetDefinitionByStringId(id);
}
}  // namespace GameLogic
