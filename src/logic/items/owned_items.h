#pragma once
#include "logic/items/item_instance.h"

// What the player has and wears. Items come in this order: those that the squad wears, then the others.
namespace GameLogic {
std::vector<const ItemInstance*> getItemInstances(const Player&, data::ItemType = {});  // UNSPECIFIED: all

bool isItemInstanceEquipped(const Player&, const ItemInstance&);
bool isItemEquipped(const Player&, std::string_view itemId);
bool isItemInInventory(const Player&, std::string_view itemId);  // owned, but not worn
bool ownsItem(const Player&, std::string_view itemId);
bool canEquipItem(const Player&, const ItemInstance&);
int getNumberOfItemInstancesOwnedWithItemId(const Player&, std::string_view itemId);
int getNumberOfItemsOwnedWithRarity(const Player&, int rarity);
int getNumberOfUninspectedItems(const Player&, data::ItemType = {});
int getShardCountForItem(const Player&, std::string_view itemId);

// ---- none if there is no such item
const ItemInstance* getEquippedItemOfType(const Player&, data::ItemType);
const ItemInstance* getFirstOwnedItemInstanceWithItemId(const Player&, std::string_view itemId,
                                                        const ItemInstance* except = nullptr);
const ItemInstance* getFirstItemInstanceFromInventory(const Player&, data::ItemType);

// ---- how good they are, level and rank together
struct BestItem {
  int LevelPlusRank = 0;
  bool MultipleHighestTied = false;  // another one is as good
};
BestItem getHighestItemLevelPlusRankEquippedOrInInventory(const Player&, data::ItemType);
int getItemInstantUpgradeCount(const Player&, const ItemInstance&);  // to be as good as the best of its type
int getEquippedItemsLevelAndRankSum(const Player&);

int getTotalNumberOfRandomPerksInEquippedItems(const Player&);
int getTotalNumberOfFixedPerksInEquippedItems(const Player&);
int getNumLegendaryItems(const Player&);  // ever gained
}  // namespace GameLogic
