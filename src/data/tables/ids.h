#pragma once
#include "engine/fields/fields.h"

namespace data {
// Ids of rows in these tables. With this header, a file can refer to a row without including the table's own
// header.
using MonsterId = Name<"Data/DatabaseObjects/MonsterDatabase">;
using MonsterCategoryId = Name<"Data/DatabaseObjects/MonsterCategoryDatabase">;
using PetId = Name<"Data/DatabaseObjects/PetDatabase">;
using PerkId = Name<"Data/DatabaseObjects/PerkSkillDatabase">;
using CostId = Name<"Data/DatabaseObjects/CostDatabase">;
using RewardId = Name<"Data/DatabaseObjects/RewardsDatabase">;
using CharacterId = Name<"character">;  // a defender or a monster
}  // namespace data
