#pragma once
#include <vector>

#include "data/enums/rewards.h"
#include "logic/items/items.h"
#include "logic/rewards/loot_table.h"

namespace data {
enum class ChestType : int;
}

// Rules for what can drop or be offered to the player.
namespace GameLogic {
class Player;

// ---- Which items and chests can drop
enum class ChestDropType { UNSPECIFIED, Boss, RetirementBoost };
// Whether items of this rarity can already drop in this district.
bool isItemRarityAllowed(int rarity, int floor, ChestDropType);
// Returns the rarities that can drop in this district, ascending from 1.
std::vector<int> getAllowedItemRarities(int floor, ChestDropType);
// Returns the highest rarity in this range that the district allows; 0 if none.
int clampItemRarityToMaxAllowed(int minRarity, int maxRarity, int floor, ChestDropType);
bool chestTypeCanDrop(int floor, data::ChestType, ChestDropType);
// Whether this type can drop next. Only with `bypassRollHistory` can a type drop twice in a row.
bool itemTypeCanDrop(const Player&, data::ItemType, bool bypassRollHistory = false);
bool itemTypeInRollHistory(const Player&, data::ItemType);
// Returns an item type that must drop next because it has not dropped for long; UNSPECIFIED if none.
data::ItemType nextItemDropTypeIsForced(const Player&);
// Returns the items of this rarity that can drop in this district.
std::vector<Item> getItemsOfRarityWithDropRestrictions(int floor, ChestDropType, int rarity,
                                                       data::ItemType = {});
// Returns the chest's loot table. Set its weights first: all are 0.
LootTable getDynamicChestLootTable(data::ChestType);

// ---- Whether a currency or potion can drop for this player
bool diamondsCanDrop(const Player&);
bool tokenBundlesCanDrop(const Player&);
bool frenzyBundlesCanDrop(const Player&);
bool bossBundlesCanDrop(const Player&);
bool reviveBundlesCanDrop(const Player&);
bool xpBundlesCanDrop(const Player&);
}  // namespace GameLogic
