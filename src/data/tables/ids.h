#pragma once
#include "engine/fields/fields.h"

namespace data {
// Types for ids in content, such as MonsterId for the id of a row in MonsterDatabase.
using MonsterId = Name<"Data/DatabaseObjects/MonsterDatabase">;
using MonsterCategoryId = Name<"Data/DatabaseObjects/MonsterCategoryDatabase">;
using PetId = Name<"Data/DatabaseObjects/PetDatabase">;
using PerkId = Name<"Data/DatabaseObjects/PerkSkillDatabase">;
using CostId = Name<"Data/DatabaseObjects/CostDatabase">;
using RewardId = Name<"Data/DatabaseObjects/RewardsDatabase">;
using CharacterId = Name<"character">;  // a defender or a monster
}  // namespace data
