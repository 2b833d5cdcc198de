#pragma once
#include "engine/fields/fields.h"

namespace data {
// Rows of tables that are described farther down than those who name them.
using MonsterId = Name<"Data/DatabaseObjects/MonsterDatabase">;
using MonsterCategoryId = Name<"Data/DatabaseObjects/MonsterCategoryDatabase">;
using PetId = Name<"Data/DatabaseObjects/PetDatabase">;
using PerkId = Name<"Data/DatabaseObjects/PerkSkillDatabase">;
using CostId = Name<"Data/DatabaseObjects/CostDatabase">;
using RewardId = Name<"Data/DatabaseObjects/RewardsDatabase">;
using CharacterId = Name<"character">;  // one of the defenders, or a monster
}  // namespace data
