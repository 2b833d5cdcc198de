#include "data/characters/enemies.h"
#include "data/characters/limits.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/characters/prefabs.h"
#include "data/tables/register.h"

namespace data {
namespace {
const bool registered =
    registerTables<MonsterCategoryDatabase, MonsterDatabase, MonsterEvoDatabase, MonsterLevelDatabase,
                   PetDatabase, PetEvoDatabase, EnemyDatabase, EnemyGroupsDatabase, EnemyLevelDatabase,
                   RulesEnemyDatabase, RulesDungeonDatabase, ProjectileDatabase, DebuffCapDatabase,
                   CharacterAgentDatabase>();

template <class Table>
bool hasRow(std::string_view id) {
  return Table(resources().table<typename Table::RowType>(Table::table)).GetDefinitionByStringId(id);
}
const bool resolvesCharacters = resolveNames("character", [](std::string_view id) {
  return hasRow<EnemyDatabase>(id) || hasRow<MonsterDatabase>(id);
});
}  // namespace
}  // namespace data
