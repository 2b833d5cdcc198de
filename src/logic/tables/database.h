#pragma once
#include "data/tables/database_system.h"
#include "logic/binder.h"

namespace GameLogic {
// A table of the running game: database<data::MonsterDatabase>()
template <class Table>
const Table& database() {
  return Binder::Databases->GetDatabase<Table>();
}
}  // namespace GameLogic
