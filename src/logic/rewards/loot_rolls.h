#pragma once
#include <optional>

#include "data/enums/dungeon.h"
#include "logic/rewards/drops.h"

namespace data {
enum class ChestType : int;
enum class ShopEntryType : int;
}  // namespace data

// Random draws from loot tables. For one draw, rows that are of no use to the player get the weight 0.
namespace GameLogic {
data::ChestType DropTableRoll(LootTable&, std::string_view predefinedId = {});  // NONE: nothing drops
data::DungeonBoostType rollBoostBox(LootTable&);
std::string rollResourceBox(const Player&, LootTable&);  // the id of a shop entry; empty if none fits
// Returns the id of a pet that the player owns, or of any pet if he owns none.
std::string rollPetBundle(const Player&, LootTable&);

// Sets the weights in the table of a chest for this player. The caller has to reset them after the draw.
void ModifyChestTableWeights(const Player&, LootTable&, data::ChestType, ChestDropType,
                             const std::vector<data::ShopEntryType>& disallowed = {});
}  // namespace GameLogic
