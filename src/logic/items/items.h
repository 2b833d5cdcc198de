#pragma once
#include <vector>

#include "data/economy/items.h"
#include "logic/characters/perk_instance.h"

namespace data {
enum class ItemType : int;
enum class ChestType : int;
}  // namespace data

namespace GameLogic {
// A kind of equipment: its row, and the type to whose table the row belongs.
struct Item {
  const data::ItemData* Data = nullptr;
  data::ItemType Type{};

  int Rarity() const { return Data->m_rarityGroup; }
  bool isLegendary() const;
  PerkContainer FixedPerks() const;  // perks that all items of this kind have
};

// Returns the index of this type in Squad::Items. Only weapons, armour and cloaks have one.
constexpr size_t slotOf(data::ItemType type) { return size_t(type) - 1; }

// Returns all kinds in the order of their tables: weapons, armour, cloaks. UNSPECIFIED returns all types.
std::vector<Item> getItems(data::ItemType = {});
Item getItem(std::string_view id);  // `Data` is null if there is no such item
// A sword for developers that no table has.
constexpr std::string_view DEBUG_ITEM_INSTANCE_ID = "DEBUG_ITEM_INSTANCE_ID";
int getItemOrderedIndex(std::string_view id);  // the index in getItems(); -1 if there is no such item
void checkItems();                             // throws if two items have the same id

// Reads rows for these tables from a CSV file. Its columns are: id, name, type, unused, sprite, unused,
// rarity, perks, chest.
std::vector<std::pair<data::ItemType, data::ItemData>> loadCsv(const std::string& csv,
                                                               const std::string& file);

std::vector<Item> getItemsOfRarity(int rarity, data::ItemType = {});

// The lowest and the highest rarity of the items that a type of chest can contain.
struct RarityRange {
  int min = 0, max = -1;  // max below min: the chest contains no items
};
std::vector<Item> getItemsInChest(data::ChestType);
int getNumberOfItemsInBasicChests();
int getNumberOfItemsInSpecialChests();
int getNumberOfItemsInEventChests();
int getNumberOfItemsInBossChests();  // the sum of the three functions above
RarityRange getChestItemsRarityRange(data::ChestType);
}  // namespace GameLogic
