#pragma once
#include "engine/fields/fields.h"

namespace data {
// Ids of rows in these tables. Include this header to refer to a row without including the record of its
// table.
using MonsterId = Name<"Data/DatabaseObjects/MonsterDatabase">;
using MonsterCategoryId = Name<"Data/DatabaseObjects/MonsterCategoryDatabase">;
using PetId = Name<"Data/DatabaseObjects/PetDatabase">;
using PerkId = Name<"Data/DatabaseObjects/PerkSkillDatabase">;
using CostId = Name<"Data/DatabaseObjects/CostDatabase">;
using RewardId = Name<"Data/DatabaseObjects/RewardsDatabase">;
using CharacterId = Name<"character">;  // a defender or a monster
}  // namespace data
