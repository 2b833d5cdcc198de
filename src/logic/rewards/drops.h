#pragma once
#include <vector>

#include "data/enums/rewards.h"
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
bool itemTypeCanDrop(data::ItemType);                 // the rules of a run can forbid it
LootTable getDynamicChestLootTable(data::ChestType);  // its items, whose weights whoever rolls sets

// ---- bundles: nobody is offered what he has plenty of, or does not know yet
bool tokenBundlesCanDrop(const Player&);
bool frenzyBundlesCanDrop(const Player&);
bool bossBundlesCanDrop(const Player&);
bool reviveBundlesCanDrop(const Player&);
bool xpBundlesCanDrop(const Player&);
}  // namespace GameLogic
