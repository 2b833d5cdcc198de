#pragma once
#include <stdexcept>

#include "data/tables/archive.h"
#include "data/tables/database_system.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
// Creates a table from its rows. If the table's constructor throws, the table's name is added to the error.
template <class Table>
Table tableOf(std::vector<typename Table::RowType> rows) {
  try {
    return Table(std::move(rows));
  } catch (const std::exception& error) {
    throw std::runtime_error(std::string(Table::table) + ": " + error.what());
  }
}

// Throws if the field is a number below 0. A negative amount could, for example, let a defender take coins
// from the player.
void throwIfNegative(const Field&);
// Whether numbers below 0 are valid in the rows. Skills need them, for example to slow an enemy down.
template <class Row>
constexpr bool allowsNegativeValues = requires(Row& row) { row.m_skills; } || requires(Row& row) {
  row.m_sequences;
} || requires(Row& row) { row.m_dealDamage; };

template <class Table>
bool registerTable() {
  using Rows = std::vector<typename Table::RowType>;
  DatabaseSystem::add(DatabaseSystem::slotOf<Table>(), [](Resources& content) -> std::shared_ptr<const void> {
    return std::make_shared<const Table>(
        tableOf<Table>(content.table<typename Table::RowType>(Table::table)));
  });
  return registerReplaceable(Table::table) &&
         registerContentFile(
             {.path = Table::table,
              .isTable = true,
              .type = typeOf<Rows>(),
              .make = []() -> std::shared_ptr<void> { return std::make_shared<Rows>(); },
              .use = [](void* rows) { tableOf<Table>(std::move(*static_cast<Rows*>(rows))); },
              .expect = allowsNegativeValues<typename Table::RowType> ? nullptr : throwIfNegative});
}

// Adds tables to the game and to the content check:
//   const bool registered = registerTables<MonsterDatabase, PetDatabase>();
template <class... Tables>
bool registerTables() {
  return (registerTable<Tables>() && ...);
}
}  // namespace data
