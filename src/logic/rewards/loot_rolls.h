#pragma once
#include <optional>

#include "data/enums/dungeon.h"
#include "logic/rewards/drops.h"

namespace data {
enum class ChestType : int;
enum class ShopEntryType : int;
}  // namespace data

// Random draws from loot tables. The game does not use them yet.
namespace GameLogic {
// Returns a random type of chest, or `predefinedId`; NONE if nothing drops.
data::ChestType DropTableRoll(LootTable&, std::string_view predefinedId = {});
data::DungeonBoostType rollBoostBox(LootTable&);
// Returns the id of a random shop entry; empty if none suits the player.
std::string rollResourceBox(const Player&, LootTable&);
// Returns the id of a random pet; at present always "Pet001".
std::string rollPetId(const Player&, LootTable&);

// Adapts the weights in a loot table to the player. Reset them after the draw.
void ModifyChestTableWeights(const Player&, LootTable&, data::ChestType, ChestDropType,
                             const std::vector<data::ShopEntryType>& disallowed = {});
}  // namespace GameLogic
