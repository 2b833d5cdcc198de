#include "player/rewards/drops.h"

#include <algorithm>

#include "data/balance/config_meta.h"
#include "data/balance/curves.h"
#include "data/enums/potion_type.h"
#include "player/items/items.h"
#include "player/profile/player.h"
#include "player/profile/ranks.h"

namespace GameLogic {
using namespace App::ConfigMeta;

bool isItemRarityAllowed(int rarity, int district, ChestDropType occasion) {
  if (rarity > ITEM_HIGHEST_RARITY) return false;
  if (occasion == ChestDropType::UNSPECIFIED) return true;
  const bool isBoss = occasion == ChestDropType::Boss;
  const auto& first = isBoss ? ITEM_RARITY_BOSS_DROP_MIN_FLOOR : ITEM_RARITY_RETIREMENT_BOOST_DROP_MIN_FLOOR;
  const auto& last = isBoss ? ITEM_RARITY_BOSS_DROP_MAX_FLOOR : ITEM_RARITY_RETIREMENT_BOOST_DROP_MAX_FLOOR;
  const auto index = static_cast<size_t>(rarity);
  return district >= first.at(index) && district <= last.at(index);
}

std::vector<int> getAllowedItemRarities(int district, ChestDropType occasion) {
  std::vector<int> allowed;
  for (int rarity = 1; rarity <= ITEM_HIGHEST_RARITY; ++rarity) {
    if (isItemRarityAllowed(rarity, district, occasion)) allowed.push_back(rarity);
  }
  return allowed;
}

int clampItemRarityToMaxAllowed(int minRarity, int maxRarity, int district, ChestDropType occasion) {
  for (int rarity = maxRarity; rarity >= minRarity; --rarity) {
    if (isItemRarityAllowed(rarity, district, occasion)) return rarity;
  }
  return 0;
}

bool chestTypeCanDrop(int district, data::ChestType chest, ChestDropType occasion) {
  if (App::ConfigMeta::IsSpecialBossChest(chest) && district < SPECIAL_CHEST_DROP_MIN_FLOOR) return false;
  const auto [plainest, best] = getChestItemsRarityRange(chest);
  for (int rarity = plainest; rarity <= best; ++rarity) {
    if (isItemRarityAllowed(rarity, district, occasion)) return true;
  }
  return false;
}

bool itemTypeInRollHistory(const Player& player, data::ItemType type) {
  return std::ranges::count(player.progress.ItemTypeRollHistory, type) > 0;
}
data::ItemType nextItemDropTypeIsForced(const Player& player) {
  if (std::ssize(player.progress.ItemTypeRollHistory) < ITEM_TYPE_ROLL_HISTORY) return {};
  for (const auto type : ACTIVE_ITEM_TYPES) {
    if (!itemTypeInRollHistory(player, type)) return type;
  }
  return {};
}

std::vector<Item> getItemsOfRarityWithDropRestrictions(int district, ChestDropType occasion, int rarity,
                                                       data::ItemType type) {
  auto items = getItemsOfRarity(rarity, type);
  std::erase_if(items, [&](const Item& item) {
    return item.Data->m_fromChest != data::ChestType::NONE &&
           !chestTypeCanDrop(district, item.Data->m_fromChest, occasion);
  });
  return items;
}

LootTable getDynamicChestLootTable(data::ChestType chest) {
  LootTable table;
  for (auto& item : getPossibleItemsInChest(chest)) table.addItem(item.Data->m_id, 0);
  return table;
}

namespace {
bool hasFewer(const Player& player, data::PotionType potion, int enough) {
  return player.wallet.getPotionAmount(potion) < enough;
}
}  // namespace

bool diamondsCanDrop(const Player& player) {
  return player.wallet.DailyDiamondDropCount < DAILY_DIAMOND_LIMIT;
}
bool tokenBundlesCanDrop(const Player& player) { return player.progress.hasRetired(); }
bool frenzyBundlesCanDrop(const Player& player) {
  return player.progress.hasRetired() &&
         hasFewer(player, data::PotionType::Frenzy, THRESHHOLD_DONTOFFER_FRENZY);
}
bool bossBundlesCanDrop(const Player& player) {
  return BOSS_POTIONS_ENABLED && player.progress.hasRetired() &&
         hasFewer(player, data::PotionType::Boss, THRESHHOLD_DONTOFFER_BOSSTICKET);
}
bool reviveBundlesCanDrop(const Player& player) {
  return hasFewer(player, data::PotionType::Revive, THRESHHOLD_DONTOFFER_REVIVEPOTION);
}
bool xpBundlesCanDrop(const Player& player) { return !isAtMaxRank(player); }
}  // namespace GameLogic
