#pragma once
#include <vector>

#include "data/enums/rewards.h"
#include "logic/items/items.h"
#include "logic/rewards/loot_table.h"

namespace data {
enum class ChestType : int;
}

// What may drop, and what the player is offered.
namespace GameLogic {
class Player;

// ---- items and chests. The rarest ones wait for later districts when bosses or prestige give them
enum class ChestDropType { UNSPECIFIED, Boss, RetirementBoost };
bool isItemRarityAllowed(int rarity, int floor, ChestDropType);
std::vector<int> getAllowedItemRarities(int floor, ChestDropType);                        // from 1
int clampItemRarityToMaxAllowed(int minRarity, int maxRarity, int floor, ChestDropType);  // 0 if none is
bool chestTypeCanDrop(int floor, data::ChestType, ChestDropType);
// The rules of a run can forbid it, and no type comes twice in a row.
bool itemTypeCanDrop(const Player&, data::ItemType, bool bypassRollHistory = false);
bool itemTypeInRollHistory(const Player&, data::ItemType);
data::ItemType nextItemDropTypeIsForced(const Player&);  // that is missing among the last; UNSPECIFIED: none
// Items that may be found there by now.
std::vector<Item> getItemsOfRarityWithDropRestrictions(int floor, ChestDropType, int rarity,
                                                       data::ItemType = {});
LootTable getDynamicChestLootTable(data::ChestType);  // its items, whose weights whoever rolls sets

// ---- bundles: nobody is offered what he has plenty of, or does not know yet
bool diamondsCanDrop(const Player&);
bool tokenBundlesCanDrop(const Player&);
bool frenzyBundlesCanDrop(const Player&);
bool bossBundlesCanDrop(const Player&);
bool reviveBundlesCanDrop(const Player&);
bool xpBundlesCanDrop(const Player&);
}  // namespace GameLogic
