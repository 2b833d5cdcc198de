#pragma once
#include "data/tables/database_system.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
// Makes tables part of the game, and of the content check, which then knows the rows that others name.
//   const bool registered = registerTables<MonsterDatabase, PetDatabase>();
template <class... Tables>
bool registerTables() {
  (describeTable<typename Tables::RowType>(Tables::table), ...);
  (DatabaseSystem::add(DatabaseSystem::slot<Tables>(),
                       [](Resources& resources) -> std::shared_ptr<const void> {
                         return std::make_shared<const Tables>(
                             resources.table<typename Tables::RowType>(Tables::table));
                       }),
   ...);
  return true;
}
}  // namespace data
