#pragma once
#include <optional>

#include "data/enums/dungeon.h"
#include "logic/rewards/drops.h"

namespace data {
enum class ChestType : int;
enum class ShopEntryType : int;
}  // namespace data

// Random draws from loot tables. Rows that are of no use to the player get the weight 0 for one draw. Each
// draw resets all weights of its table. The game does not use these functions yet.
namespace GameLogic {
// Draws from the table which type of chest drops, and returns it. If `predefinedId` is given, returns that
// type without a draw. NONE: nothing drops.
data::ChestType DropTableRoll(LootTable&, std::string_view predefinedId = {});
data::DungeonBoostType rollBoostBox(LootTable&);
// Returns the id of a random shop entry from the table; empty if no row of the table suits the player.
std::string rollResourceBox(const Player&, LootTable&);
// Returns the id of a random pet from the table. The player must own it, and IsActivePetId() must be true for
// it. That is true for no pet yet, so this always logs an error and returns "Pet001". Only tests call this
// function.
std::string rollPetBundle(const Player&, LootTable&);

// Adapts the weights in a chest's loot table to this player, for one draw. The functions above reset the
// weights after the draw. After LootTable::roll(), the caller has to reset them.
void ModifyChestTableWeights(const Player&, LootTable&, data::ChestType, ChestDropType,
                             const std::vector<data::ShopEntryType>& disallowed = {});
}  // namespace GameLogic
