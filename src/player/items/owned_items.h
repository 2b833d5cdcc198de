#pragma once
#include "player/items/item_instance.h"

// Queries about the player's items; the game does not use all of these functions yet. Lists begin with the
// items that the squad wears.
namespace GameLogic {
// Returns the player's items of this type, or of all types for UNSPECIFIED.
std::vector<const ItemInstance*> getItemInstances(const Player&, data::ItemType = {});

bool isItemInstanceEquipped(const Player&, const ItemInstance&);
bool isItemEquipped(const Player&, std::string_view itemId);
// Whether the player owns an item with this id that he has not equipped. Only tests use this yet.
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

// ---- Quality and perks of items. The game uses none of the functions below yet
struct BestLevelPlusRank {
  int LevelPlusRank = 0;
  // Whether several items share the highest sum of level and rank. Only tests read this yet.
  bool MultipleHighestTied = false;
};
BestLevelPlusRank getHighestItemLevelPlusRankEquippedOrInInventory(const Player&, data::ItemType);
// Returns how many ranks this item must rise to be as good as the player's best item of its type.
int getItemInstantUpgradeCount(const Player&, const ItemInstance&);
int getEquippedItemsLevelAndRankSum(const Player&);

int getTotalNumberOfRandomPerksInEquippedItems(const Player&);
int getTotalNumberOfFixedPerksInEquippedItems(const Player&);
int getNumLegendaryItems(const Player&);  // how many legendary items the player has ever got
}  // namespace GameLogic
