#include "player/items/items.h"

#include <algorithm>
#include <numeric>
#include <set>
#include <span>
#include <stdexcept>

#include "data/balance/config_meta.h"
#include "data/config/perks.h"
#include "data/enums/chest_type.h"
#include "data/enums/perk_type.h"
#include "player/tables/csv_row.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::ItemType;

namespace {
template <class Table>
void addItems(std::vector<Item>& items, ItemType type, ItemType wanted) {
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
  addItems<data::ItemsWeaponDatabase>(items, ItemType::Weapon, type);
  addItems<data::ItemsArmorDatabase>(items, ItemType::Armor, type);
  addItems<data::ItemsCloakDatabase>(items, ItemType::Cloak, type);
  return items;
}

int getItemOrderedIndex(std::string_view id) {
  const auto items = getItems();
  const auto found = std::ranges::find_if(items, [&](const Item& item) { return item.Data->m_id == id; });
  return found == items.end() ? -1 : static_cast<int>(found - items.begin());
}
Item findItem(std::string_view id) {
  static const data::ItemData longsword{
      .m_id = DEBUG_ITEM_INSTANCE_ID, .m_name = "Longsword", .m_spriteId = "sprite_weapon001"};
  if (id == DEBUG_ITEM_INSTANCE_ID) return {&longsword, ItemType::Weapon};
  const int place = getItemOrderedIndex(id);
  return place < 0 ? Item() : getItems()[static_cast<size_t>(place)];
}

void checkItemIdsAreUnique() {
  std::set<std::string_view> ids;
  for (auto& item : getItems()) {
    if (!ids.insert(item.Data->m_id).second)
      throw std::runtime_error("two items have the id " + item.Data->m_id);
  }
}

std::vector<std::pair<ItemType, data::ItemData>> loadCsv(const std::string& csv, const std::string& file) {
  std::vector<std::pair<ItemType, data::ItemData>> items;
  forEachCsvRow(csv, file, [&items](const CsvRow& row) {
    data::ItemData item{.m_id = row.text(0),
                        .m_name = row.text(1),
                        .m_spriteId = row.text(4),
                        .m_rarityGroup = row.parseInt(6),
                        .m_fromChest = row.parseEnumType<data::ChestType>(8)};
    for (auto& name : row.parseStringList(7)) {
      const auto perk = enumValue(namesOf(data::PerkType{}), name);
      if (!perk) row.fail(7, "perks");
      item.m_perks.push_back(data::PerkType(*perk));
    }
    items.emplace_back(row.parseEnumType<ItemType>(2), std::move(item));
  });
  return items;
}

std::vector<Item> getItemsOfRarity(int rarity, ItemType type) {
  auto items = getItems(type);
  std::erase_if(items, [&](const Item& item) { return item.Rarity() != rarity; });
  return items;
}

std::vector<Item> getPossibleItemsInChest(data::ChestType chest) {
  auto items = getItems();
  std::erase_if(items, [&](const Item& item) { return item.Data->m_fromChest != chest; });
  return items;
}

namespace {
int numberOfItemsIn(std::span<const data::ChestType> chests) {
  return std::accumulate(chests.begin(), chests.end(), 0, [](int sum, auto chest) {
    return sum + int(getPossibleItemsInChest(chest).size());
  });
}
}  // namespace
int getNumberOfItemsInBasicChests() { return numberOfItemsIn(App::ConfigMeta::BOSS_CHESTS_BASIC); }
int getNumberOfItemsInSpecialChests() { return numberOfItemsIn(App::ConfigMeta::BOSS_CHESTS_SPECIAL); }
int getNumberOfItemsInEventChests() { return numberOfItemsIn(App::ConfigMeta::BOSS_CHESTS_EVENT); }
int getNumberOfItemsInBossChests() {
  return getNumberOfItemsInBasicChests() + getNumberOfItemsInSpecialChests() +
         getNumberOfItemsInEventChests();
}

RarityRange getChestItemsRarityRange(data::ChestType chest) {
  RarityRange range;
  for (auto& item : getPossibleItemsInChest(chest)) {
    range = range.max < 0
                ? RarityRange{item.Rarity(), item.Rarity()}
                : RarityRange{std::min(range.min, item.Rarity()), std::max(range.max, item.Rarity())};
  }
  return range;
}
}  // namespace GameLogic
