#pragma once
#include "data/tables/database_system.h"
#include "logic/binder.h"

namespace GameLogic {
// Returns a table of the running game: database<data::MonsterDatabase>()
template <class Table>
const Table& database() {
  return Binder::Databases->GetDatabase<Table>();
}

// Replaces and frees all tables. Call it only while no Player exists: his monsters point into them.
inline void LoadRemoteData(Resources& content) {
  Binder::Databases = std::make_shared<const data::DatabaseSystem>(content);
}

// Returns the row with this id; null if there is none.
template <class Table>
const typename Table::RowType* tableRow(std::string_view id) {
  return database<Table>().GetDefinitionByStringId(id);
}
}  // namespace GameLogic
