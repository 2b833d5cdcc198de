#pragma once
#include <optional>

#include "data/enums/dungeon.h"
#include "logic/rewards/drops.h"

namespace data {
enum class ChestType : int;
enum class ShopEntryType : int;
}  // namespace data

// What falls out of loot tables. Rows that would be of no use to the player are left out for one roll.
namespace GameLogic {
data::ChestType DropTableRoll(LootTable&, std::string_view predefinedId = {});  // NONE: nothing drops
data::DungeonBoostType rollBoostBox(LootTable&);
std::string rollResourceBox(const Player&, LootTable&);  // an entry of the shop; empty if none fits
std::string rollPetBundle(const Player&, LootTable&);    // a pet of the player's, or any

// For a chest's own table. Whoever rolls it resets the weights afterwards.
void ModifyChestTableWeights(const Player&, LootTable&, data::ChestType, ChestDropType,
                             const std::vector<data::ShopEntryType>& disallowed = {});
}  // namespace GameLogic
