#pragma once
#include "logic/items/item_instance.h"

// Queries about the player's items. The game does not use all of them yet.
namespace GameLogic {
// Returns the player's items of this type, or of all types for UNSPECIFIED.
std::vector<const ItemInstance*> getItemInstances(const Player&, data::ItemType = {});

bool isItemInstanceEquipped(const Player&, const ItemInstance&);
bool isItemEquipped(const Player&, std::string_view itemId);
// Whether the player owns an unequipped item with this id. Only tests use it.
bool isItemInInventory(const Player&, std::string_view itemId);
bool ownsItem(const Player&, std::string_view itemId);
bool canEquipItem(const Player&, const ItemInstance&);
int getNumberOfItemInstancesOwnedWithItemId(const Player&, std::string_view itemId);
int getNumberOfItemsOwnedWithRarity(const Player&, int rarity);
int getNumberOfUninspectedItems(const Player&, data::ItemType = {});
int getShardCountForItem(const Player&, std::string_view itemId);

// ---- Find one item of the player; null if he has none that fits
const ItemInstance* getEquippedItemOfType(const Player&, data::ItemType);
const ItemInstance* getFirstOwnedItemInstanceWithItemId(const Player&, std::string_view itemId,
                                                        const ItemInstance* except = nullptr);
const ItemInstance* getFirstItemInstanceFromInventory(const Player&, data::ItemType);

// ---- The quality of items. The game does not use these functions yet
struct BestItem {
  int LevelPlusRank = 0;
  bool MultipleHighestTied = false;  // several items share the highest sum of level and rank
};
BestItem getHighestItemLevelPlusRankEquippedOrInInventory(const Player&, data::ItemType);
// Returns how many ranks this item needs to be as good as the player's best one.
int getItemInstantUpgradeCount(const Player&, const ItemInstance&);
int getEquippedItemsLevelAndRankSum(const Player&);

int getTotalNumberOfRandomPerksInEquippedItems(const Player&);
int getTotalNumberOfFixedPerksInEquippedItems(const Player&);
int getNumLegendaryItems(const Player&);  // how many legendary items the player has ever got
}  // namespace GameLogic
