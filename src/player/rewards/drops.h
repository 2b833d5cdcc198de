#pragma once
#include <vector>

#include "data/enums/rewards.h"
#include "player/items/items.h"
#include "player/rewards/loot_table.h"

namespace data {
enum class ChestType : int;
}

// Rules for what can drop. Players cannot reach the code that uses these rules yet.
namespace GameLogic {
class Player;

// ---- Which items and chests can drop
// The occasion on which an item or chest drops.
enum class ChestDropType { UNSPECIFIED, Boss, RetirementBoost };
// Whether items of this rarity can already drop in this district.
bool isItemRarityAllowed(int rarity, int district, ChestDropType occasion);
// Returns the rarities that can drop in this district, ascending from 1.
std::vector<int> getAllowedItemRarities(int district, ChestDropType occasion);
// Returns the highest rarity from `minRarity` to `maxRarity` that can drop in this district; 0 if none can.
int clampItemRarityToMaxAllowed(int minRarity, int maxRarity, int district, ChestDropType occasion);
bool chestTypeCanDrop(int district, data::ChestType, ChestDropType occasion);
bool itemTypeInRollHistory(const Player&, data::ItemType);
// Returns the type of item that must drop next, because it has not dropped for long; UNSPECIFIED if any can.
data::ItemType nextItemDropTypeIsForced(const Player&);
// Returns the items of this rarity that can drop in this district. Only tests use it yet.
std::vector<Item> getItemsOfRarityWithDropRestrictions(int district, ChestDropType occasion, int rarity,
                                                       data::ItemType = {});
// Returns the loot table of this chest type, with all weights 0: set them first. Only tests use it yet.
LootTable getDynamicChestLootTable(data::ChestType);

// ---- Whether a currency or potion can drop for this player
bool diamondsCanDrop(const Player&);
bool tokenBundlesCanDrop(const Player&);
bool frenzyBundlesCanDrop(const Player&);
bool bossBundlesCanDrop(const Player&);
bool reviveBundlesCanDrop(const Player&);
bool xpBundlesCanDrop(const Player&);
}  // namespace GameLogic
