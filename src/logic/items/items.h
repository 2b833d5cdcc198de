#pragma once
#include <vector>

#include "data/economy/items.h"
#include "logic/characters/perk_instance.h"

namespace data {
enum class ItemType : int;
enum class ChestType : int;
}  // namespace data

namespace GameLogic {
// A kind of equipment: its row, and in which table it stands.
struct Item {
  const data::ItemData* Data = nullptr;
  data::ItemType Type{};

  int Rarity() const { return Data->m_rarityGroup; }
  bool isLegendary() const;
  PerkContainer FixedPerks() const;  // every piece of it has them
};

// Where the squad wears pieces of a type: weapon, armour, cloak; all others fit nowhere.
constexpr size_t slotOf(data::ItemType type) { return size_t(type) - 1; }

// All kinds in the order of their tables: weapons, armour, cloaks. UNSPECIFIED asks for all types.
std::vector<Item> getItems(data::ItemType = {});
Item getItem(std::string_view id);  // without a row if there is no such item
constexpr std::string_view DEBUG_ITEM_INSTANCE_ID = "DEBUG_ITEM_INSTANCE_ID";  // a sword that is in no table
int getItemOrderedIndex(std::string_view id);                                  // -1 if there is none
void checkItems();  // throws if two tables have the same id

// Rows for these tables from a rule file: id, name, type, -, sprite, -, rarity, perks and chest.
std::vector<std::pair<data::ItemType, data::ItemData>> loadCsv(const std::string& csv,
                                                               const std::string& file);

std::vector<Item> getItemsOfRarity(int rarity, data::ItemType = {});

// What lies in a kind of chest, the plainest rarity and the best one.
struct RarityRange {
  int min = 0, max = -1;  // nothing
};
std::vector<Item> getItemsInChest(data::ChestType);
int getNumberOfItemsInBasicChests();
int getNumberOfItemsInSpecialChests();
int getNumberOfItemsInEventChests();
int getNumberOfItemsInBossChests();  // all of these
RarityRange getChestItemsRarityRange(data::ChestType);
}  // namespace GameLogic
