#include "player/items/owned_items.h"

#include <algorithm>

#include "data/balance/config_meta.h"
#include "data/config/perks.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::ItemType;

namespace {
bool isOfType(const ItemInstance& item, ItemType type) {
  return type == ItemType::UNSPECIFIED || item.Item.Type == type;
}
auto hasId(std::string_view id) {
  return [id](const ItemInstance* item) { return item->Item.Data && item->Item.Data->m_id == id; };
}

std::vector<const ItemInstance*> wornItems(const Player& player) {
  std::vector<const ItemInstance*> items;
  for (auto& item : player.squad.Items) {
    if (item) items.push_back(item.get());
  }
  return items;
}
std::vector<const ItemInstance*> itemsNotWorn(const Player& player, ItemType type = {}) {
  std::vector<const ItemInstance*> items;
  for (auto& item : player.collection.Items) {
    if (isOfType(item, type) && !isItemInstanceEquipped(player, item)) items.push_back(&item);
  }
  return items;
}

template <class Fits>
const ItemInstance* firstItem(const std::vector<const ItemInstance*>& items, Fits&& fits) {
  const auto found = std::ranges::find_if(items, fits);
  return found == items.end() ? nullptr : *found;
}
template <class Count>
int sumOverWorn(const Player& player, Count&& count) {
  int sum = 0;
  for (auto* item : wornItems(player)) sum += count(*item);
  return sum;
}
}  // namespace

std::vector<const ItemInstance*> getItemInstances(const Player& player, ItemType type) {
  auto items = wornItems(player);
  std::erase_if(items, [&](auto* item) { return !isOfType(*item, type); });
  std::ranges::copy(itemsNotWorn(player, type), std::back_inserter(items));
  return items;
}

bool isItemInstanceEquipped(const Player& player, const ItemInstance& item) {
  return std::ranges::any_of(player.squad.Items, [&](auto& slot) { return slot.get() == &item; });
}
bool isItemEquipped(const Player& player, std::string_view id) {
  return firstItem(wornItems(player), hasId(id));
}
bool isItemInInventory(const Player& player, std::string_view id) {
  return firstItem(itemsNotWorn(player), hasId(id));
}
bool ownsItem(const Player& player, std::string_view id) {
  return getFirstOwnedItemInstanceWithItemId(player, id);
}

bool canEquipItem(const Player& player, const ItemInstance& item) {
  return item.Unlocked && std::ranges::count(itemsNotWorn(player), &item) > 0;
}

int getNumberOfItemInstancesOwnedWithItemId(const Player& player, std::string_view id) {
  return int(std::ranges::count_if(getItemInstances(player), hasId(id)));
}
int getNumberOfItemsOwnedWithRarity(const Player& player, int rarity) {
  return int(
      std::ranges::count(getItemInstances(player), rarity, [](auto* item) { return item->Item.Rarity(); }));
}
int getNumberOfUninspectedItems(const Player& player, ItemType type) {
  return int(std::ranges::count(getItemInstances(player, type), false, &ItemInstance::InspectedByPlayer));
}
int getShardCountForItem(const Player& player, std::string_view id) {
  const auto found = player.collection.ItemShards.find(id);
  return found == player.collection.ItemShards.end() ? 0 : found->second;
}

const ItemInstance* getEquippedItemOfType(const Player& player, ItemType type) {
  return firstItem(wornItems(player), [&](auto* item) { return item->Item.Type == type; });
}
const ItemInstance* getFirstOwnedItemInstanceWithItemId(const Player& player, std::string_view id,
                                                        const ItemInstance* except) {
  return firstItem(getItemInstances(player), [&](auto* item) { return item != except && hasId(id)(item); });
}
const ItemInstance* getFirstItemInstanceFromInventory(const Player& player, ItemType type) {
  return firstItem(itemsNotWorn(player, type), [](auto*) { return true; });
}

BestLevelPlusRank getHighestItemLevelPlusRankEquippedOrInInventory(const Player& player, ItemType type) {
  const auto items = getItemInstances(player, type);
  if (items.empty()) return {};
  const int best = (*std::ranges::max_element(items, {}, &ItemInstance::LevelPlusRank))->LevelPlusRank();
  return {best, std::ranges::count(items, best, &ItemInstance::LevelPlusRank) > 1};
}
int getItemInstantUpgradeCount(const Player& player, const ItemInstance& item) {
  const auto best = getHighestItemLevelPlusRankEquippedOrInInventory(player, item.Item.Type);
  return std::max(0, best.LevelPlusRank - item.LevelPlusRank());
}
int getEquippedItemsLevelAndRankSum(const Player& player) {
  return sumOverWorn(player, std::mem_fn(&ItemInstance::LevelPlusRank));
}

int getTotalNumberOfRandomPerksInEquippedItems(const Player& player) {
  return sumOverWorn(player, [](const ItemInstance& item) {
    return App::ConfigPerks::NUM_RANDOM_PERKS_PER_ITEM_RARITY.at(size_t(item.Item.Rarity()));
  });
}
int getTotalNumberOfFixedPerksInEquippedItems(const Player& player) {
  return sumOverWorn(player, [](const ItemInstance& item) { return int(item.FixedPerks.size()); });
}
int getNumLegendaryItems(const Player& player) {
  const auto& gained = player.progress.CumulativeHeroStats->ItemsGainedByRarity;
  const auto found = gained.find(App::ConfigMeta::ITEM_HIGHEST_RARITY);
  return found == gained.end() ? 0 : found->second;
}
}  // namespace GameLogic
