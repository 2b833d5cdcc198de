#pragma once
#include <optional>

#include "data/enums/dungeon.h"
#include "player/rewards/drops.h"

namespace data {
enum class ChestType : int;
enum class ShopEntryType : int;
}  // namespace data

// Random draws from loot tables. The game does not use them yet.
namespace GameLogic {
// Whether an item of this type can drop. A DungeonModifier can forbid it. The last type in
// ItemTypeRollHistory cannot drop either, unless `bypassRollHistory` is true.
bool itemTypeCanDrop(const Player&, data::ItemType, bool bypassRollHistory = false);
// Draws which type of chest drops; NONE: nothing drops. If `predefinedId` is given, returns that type.
data::ChestType DropTableRoll(LootTable&, std::string_view predefinedId = {});
data::DungeonBoostType CmdRollDungeonBoostBoxTable(LootTable&);
// Draws what a resource box contains. Returns the id of a shop entry; empty if no row suits the player.
std::string CmdRollDungeonBoostResourceBoxLootTable(const Player&, LootTable&);
// Returns the id of a random pet; at present always "Pet001", because no pet fulfils IsActivePetId() yet.
std::string CmdRollPetBundleLootTable(const Player&, LootTable&);

// Adapts the weights in a chest's loot table to this player. After LootTable::roll(), call resetWeights() to
// undo this.
void ModifyChestTableWeights(const Player&, LootTable&, data::ChestType, ChestDropType occasion,
                             const std::vector<data::ShopEntryType>& disallowed = {});
}  // namespace GameLogic
