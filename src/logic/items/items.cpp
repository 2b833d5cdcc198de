#include "logic/items/items.h"

#include <algorithm>
#include <numeric>
#include <set>
#include <span>
#include <stdexcept>

#include "data/balance/config_meta.h"
#include "data/config/perks.h"
#include "logic/tables/database.h"

namespace GameLogic {
using data::ItemType;

namespace {
template <class Table>
void add(std::vector<Item>& items, ItemType type, ItemType wanted) {
  if (wanted != ItemType::UNSPECIFIED && wanted != type) return;
  for (auto& row : database<Table>()) items.push_back({&row, type});
}
}  // namespace

bool Item::isLegendary() const { return Rarity() == App::ConfigMeta::ITEM_HIGHEST_RARITY; }

PerkContainer Item::FixedPerks() const {
  PerkContainer perks;
  for (const auto perk : Data->m_perks) perks.push_back({perk, App::ConfigPerks::GetBestModifier(perk)});
  return perks;
}

std::vector<Item> getItems(ItemType type) {
  std::vector<Item> items;
  add<data::ItemsWeaponDatabase>(items, ItemType::Weapon, type);
  add<data::ItemsArmorDatabase>(items, ItemType::Armor, type);
  add<data::ItemsCloakDatabase>(items, ItemType::Cloak, type);
  return items;
}

int getItemOrderedIndex(std::string_view id) {
  const auto items = getItems();
  const auto found = std::ranges::find_if(items, [&](const Item& item) { return item.Data->m_id == id; });
  return found == items.end() ? -1 : static_cast<int>(found - items.begin());
}
Item getItem(std::string_view id) {
  const int place = getItemOrderedIndex(id);
  return place < 0 ? Item() : getItems()[static_cast<size_t>(place)];
}

void checkItems() {
  std::set<std::string_view> ids;
  for (auto& item : getItems()) {
    if (!ids.insert(item.Data->m_id).second)
      throw std::runtime_error("two items have the id " + item.Data->m_id);
  }
}

std::vector<Item> getItemsOfRarity(int rarity, ItemType type) {
  auto items = getItems(type);
  std::erase_if(items, [&](const Item& item) { return item.Rarity() != rarity; });
  return items;
}

std::vector<Item> getItemsInChest(data::ChestType chest) {
  auto items = getItems();
  std::erase_if(items, [&](const Item& item) { return item.Data->m_fromChest != chest; });
  return items;
}

namespace {
int itemsIn(std::span<const data::ChestType> chests) {
  return std::accumulate(chests.begin(), chests.end(), 0,
                         [](int sum, auto chest) { return sum + int(getItemsInChest(chest).size()); });
}
}  // namespace
int getNumberOfItemsInBasicChests() { return itemsIn(App::ConfigMeta::BOSS_CHESTS_BASIC); }
int getNumberOfItemsInSpecialChests() { return itemsIn(App::ConfigMeta::BOSS_CHESTS_SPECIAL); }
int getNumberOfItemsInEventChests() { return itemsIn(App::ConfigMeta::BOSS_CHESTS_EVENT); }
int getNumberOfItemsInBossChests() {
  return getNumberOfItemsInBasicChests() + getNumberOfItemsInSpecialChests() +
         getNumberOfItemsInEventChests();
}

RarityRange getChestItemsRarityRange(data::ChestType chest) {
  RarityRange range;
  for (auto& item : getItemsInChest(chest)) {
    range = range.max < 0
                ? RarityRange{item.Rarity(), item.Rarity()}
                : RarityRange{std::min(range.min, item.Rarity()), std::max(range.max, item.Rarity())};
  }
  return range;
}
}  // namespace GameLogic
