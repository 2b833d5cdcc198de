#pragma once
#include <optional>

#include "data/enums/dungeon.h"
#include "logic/rewards/drops.h"

namespace data {
enum class ChestType : int;
enum class ShopEntryType : int;
}  // namespace data

// Random draws from loot tables, without rows that are of no use to the player. Each draw resets the table's
// weights. The game does not use these functions yet.
namespace GameLogic {
// Draws from the table which type of chest drops, and returns it. If `predefinedId` is given, returns that
// type without a draw. NONE: nothing drops.
data::ChestType DropTableRoll(LootTable&, std::string_view predefinedId = {});
data::DungeonBoostType rollBoostBox(LootTable&);
// Returns the id of a random shop entry from the table; empty if no row of the table suits the player.
std::string rollResourceBox(const Player&, LootTable&);
// Returns the id of a random pet from the table. No pet fulfils IsActivePetId() yet, so this function logs an
// error and returns "Pet001".
std::string rollPetBundle(const Player&, LootTable&);

// Adapts the weights in a chest's loot table to this player, for one draw. After LootTable::roll(), call
// resetWeights().
void ModifyChestTableWeights(const Player&, LootTable&, data::ChestType, ChestDropType,
                             const std::vector<data::ShopEntryType>& disallowed = {});
}  // namespace GameLogic
