#pragma once
#include <vector>

#include "data/enums/rewards.h"
#include "logic/items/items.h"
#include "logic/rewards/loot_table.h"

namespace data {
enum class ChestType : int;
}

// Rules for what can drop, and for what the player is offered.
namespace GameLogic {
class Player;

// ---- Items and chests. From bosses and prestige, rare ones drop only in later districts
enum class ChestDropType { UNSPECIFIED, Boss, RetirementBoost };
bool isItemRarityAllowed(int rarity, int floor, ChestDropType);
std::vector<int> getAllowedItemRarities(int floor, ChestDropType);  // ascending, from 1
// Returns the highest of these rarities that is allowed; 0 if none is.
int clampItemRarityToMaxAllowed(int minRarity, int maxRarity, int floor, ChestDropType);
bool chestTypeCanDrop(int floor, data::ChestType, ChestDropType);
// Whether an item of this type can drop next. Rules of the run can forbid the type, and no type drops twice
// in a row.
bool itemTypeCanDrop(const Player&, data::ItemType, bool bypassRollHistory = false);
bool itemTypeInRollHistory(const Player&, data::ItemType);
// Returns the type that must drop next, because it is missing among the last drops; UNSPECIFIED if none is.
data::ItemType nextItemDropTypeIsForced(const Player&);
// Returns the items of this rarity that can drop in this district.
std::vector<Item> getItemsOfRarityWithDropRestrictions(int floor, ChestDropType, int rarity,
                                                       data::ItemType = {});
LootTable getDynamicChestLootTable(data::ChestType);  // all weights are 0: the caller has to set them

// ---- Bundles. The player is not offered what he has plenty of, or does not know yet
bool diamondsCanDrop(const Player&);
bool tokenBundlesCanDrop(const Player&);
bool frenzyBundlesCanDrop(const Player&);
bool bossBundlesCanDrop(const Player&);
bool reviveBundlesCanDrop(const Player&);
bool xpBundlesCanDrop(const Player&);
}  // namespace GameLogic
