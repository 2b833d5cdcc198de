#pragma once
#include <vector>

#include "data/economy/items.h"
#include "player/characters/perk_instance.h"

namespace data {
enum class ItemType : int;
enum class ChestType : int;
}  // namespace data

namespace GameLogic {
// A weapon, armour or cloak as the tables describe it. ItemInstance is one that the player owns.
struct Item {
  const data::ItemData* Data = nullptr;
  data::ItemType Type{};

  int Rarity() const { return Data->m_rarityGroup; }
  bool isLegendary() const;
  // Returns the perks that every item with this id has.
  PerkContainer FixedPerks() const;
};

// Returns the index of this type in Squad::Items. Only weapons, armour and cloaks have one.
constexpr size_t slotOf(data::ItemType type) { return size_t(type) - 1; }

// Returns the items of this type in the order of their table. UNSPECIFIED returns all: weapons, armour, then
// cloaks.
std::vector<Item> getItems(data::ItemType = {});
Item findItem(std::string_view id);  // `Data` is null if there is no such item
// The id of a sword for developers. findItem() returns it, although no table has it.
constexpr std::string_view DEBUG_ITEM_INSTANCE_ID = "DEBUG_ITEM_INSTANCE_ID";
// Returns the position of the item in getItems(); -1 if there is no such item.
int getItemOrderedIndex(std::string_view id);
void checkItemIdsAreUnique();  // throws if two items have the same id

// Reads items of all types from the text of a CSV file. Only tests use it yet.
std::vector<std::pair<data::ItemType, data::ItemData>> loadCsv(const std::string& csv,
                                                               const std::string& file);

std::vector<Item> getItemsOfRarity(int rarity, data::ItemType = {});

// The lowest and the highest rarity of the items that a type of chest can contain.
struct RarityRange {
  int min = 0, max = -1;  // max below min: the chest contains no items
};
std::vector<Item> getPossibleItemsInChest(data::ChestType);
int getNumberOfItemsInBasicChests();
int getNumberOfItemsInSpecialChests();
int getNumberOfItemsInEventChests();
// Returns how many different items all chests of bosses together can contain. Nothing uses this yet.
int getNumberOfItemsInBossChests();
RarityRange getChestItemsRarityRange(data::ChestType);
}  // namespace GameLogic
