#include "data/characters/enemies.h"
#include "data/characters/limits.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/characters/prefabs.h"
#include "data/characters/skill_break.h"
#include "data/tables/register.h"

namespace data {
namespace {
const bool registeredAtStart =
    registerTables<MonsterCategoryDatabase, MonsterDatabase, MonsterEvoDatabase, MonsterLevelDatabase,
                   PetDatabase, PetEvoDatabase, EnemyDatabase, EnemyGroupsDatabase, EnemyLevelDatabase,
                   RulesEnemyDatabase, RulesDungeonDatabase, ProjectileDatabase, DebuffCapDatabase,
                   CharacterAgentDatabase, SkillBreakConfig>();

const bool resolvesCharacters = registerNameCheck("character", [](std::string_view id) {
  return isNameInCheckedContent(EnemyData::table, id) || isNameInCheckedContent(MonsterData::table, id);
});
}  // namespace
}  // namespace data
