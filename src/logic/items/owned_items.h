#pragma once
#include "logic/items/item_instance.h"

// Queries about the player's items. Lists begin with the items that the squad wears.
namespace GameLogic {
// Returns the player's items of this type, or of all types for UNSPECIFIED.
std::vector<const ItemInstance*> getItemInstances(const Player&, data::ItemType = {});

bool isItemInstanceEquipped(const Player&, const ItemInstance&);
bool isItemEquipped(const Player&, std::string_view itemId);
bool isItemInInventory(const Player&, std::string_view itemId);  // owned, but not worn
bool ownsItem(const Player&, std::string_view itemId);
bool canEquipItem(const Player&, const ItemInstance&);
int getNumberOfItemInstancesOwnedWithItemId(const Player&, std::string_view itemId);
int getNumberOfItemsOwnedWithRarity(const Player&, int rarity);
int getNumberOfUninspectedItems(const Player&, data::ItemType = {});
int getShardCountForItem(const Player&, std::string_view itemId);

// ---- These return null if there is no such item
const ItemInstance* getEquippedItemOfType(const Player&, data::ItemType);
const ItemInstance* getFirstOwnedItemInstanceWithItemId(const Player&, std::string_view itemId,
                                                        const ItemInstance* except = nullptr);
const ItemInstance* getFirstItemInstanceFromInventory(const Player&, data::ItemType);

// ---- How good items are: the sum of level and rank
struct BestItem {
  int LevelPlusRank = 0;
  bool MultipleHighestTied = false;  // another item is as good
};
BestItem getHighestItemLevelPlusRankEquippedOrInInventory(const Player&, data::ItemType);
// Returns how many ranks this item lacks to be as good as the player's best one of its type.
int getItemInstantUpgradeCount(const Player&, const ItemInstance&);
int getEquippedItemsLevelAndRankSum(const Player&);

int getTotalNumberOfRandomPerksInEquippedItems(const Player&);
int getTotalNumberOfFixedPerksInEquippedItems(const Player&);
int getNumLegendaryItems(const Player&);  // all that the player has ever gained
}  // namespace GameLogic
