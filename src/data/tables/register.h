#pragma once
#include <stdexcept>

#include "data/tables/archive.h"
#include "data/tables/database_system.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
// What is wrong with all rows together, as the table's own constructor tells, bears the table's name.
template <class Table>
Table tableOf(std::vector<typename Table::RowType> rows) {
  try {
    return Table(std::move(rows));
  } catch (const std::exception& error) {
    throw std::runtime_error(std::string(Table::table) + ": " + error.what());
  }
}

// Amounts, prices, times and places in a list are never below nothing: a defender would take coins, and an
// offer end before it comes. Only what skills change may become less.
void expectAmount(const Field&);
template <class Row>
constexpr bool holdsChanges = requires(Row& row) { row.m_skills; } || requires(Row& row) {
  row.m_sequences;
} || requires(Row& row) { row.m_dealDamage; };

template <class Table>
bool registerTable() {
  using Rows = std::vector<typename Table::RowType>;
  DatabaseSystem::add(DatabaseSystem::slot<Table>(), [](Resources& resources) -> std::shared_ptr<const void> {
    return std::make_shared<const Table>(
        tableOf<Table>(resources.table<typename Table::RowType>(Table::table)));
  });
  return registerReplaceable(Table::table) &&
         describe({.path = Table::table,
                   .isTable = true,
                   .type = typeOf<Rows>(),
                   .make = []() -> std::shared_ptr<void> { return std::make_shared<Rows>(); },
                   .use = [](void* rows) { tableOf<Table>(std::move(*static_cast<Rows*>(rows))); },
                   .expect = holdsChanges<typename Table::RowType> ? nullptr : expectAmount});
}

// Makes tables part of the game, and of the content check, which then knows the rows that others name.
//   const bool registered = registerTables<MonsterDatabase, PetDatabase>();
template <class... Tables>
bool registerTables() {
  return (registerTable<Tables>() && ...);
}
}  // namespace data
