#include "data/skills/skill_tables.h"
#include "data/skills/upgrades.h"
#include "data/tables/register.h"

namespace data {
namespace {
const bool registeredAtStart =
    registerTables<MonsterSkillDatabase, PetSkillDatabase, EnemySkillDatabase, SkillEffectDatabase,
                   SkillTagDatabase, PerkSkillDatabase, EventRuleEffectDatabase, SkillUpgradeDatabase,
                   AugmentationDatabase>();
}  // namespace
}  // namespace data
