#include "fight/loot/loot_rolls.h"

#include <algorithm>

#include "data/balance/curves.h"
#include "data/balance/shops.h"
#include "data/characters/pets.h"
#include "data/config/tutorials.h"
#include "data/enums/chest_type.h"
#include "data/enums/perk_type.h"
#include "data/enums/shop_entry_type.h"
#include "engine/system/log.h"
#include "fight/characters/perks.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/items/items.h"
#include "player/items/owned_runestones.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::ChestType, data::DungeonBoostType, data::ItemType, data::ShopEntryType;

namespace {
// Draws a random row and returns its id; empty if all weights are 0. Then sets each weight back to its
// OriginalWeight.
std::string drawAndResetWeights(LootTable& table) {
  const auto* row = table.roll();
  const std::string id = row ? row->Id : "";
  table.resetWeights(true);
  return id;
}

template <class Rows>
void excludeRows(LootTable& table, Rows areOfNoUse) {
  for (auto& row : table.Items) {
    if (areOfNoUse(row.Id)) row.Weight = 0;
  }
}

bool bundleCanDrop(const Player& player, ShopEntryType type) {
  switch (type) {
    case ShopEntryType::TokenBundle: return tokenBundlesCanDrop(player);
    case ShopEntryType::FrenzyBundle: return frenzyBundlesCanDrop(player);
    case ShopEntryType::XpBundle: return xpBundlesCanDrop(player);
    case ShopEntryType::BossBundle: return bossBundlesCanDrop(player);
    default: return true;
  }
}
}  // namespace

ChestType DropTableRoll(LootTable& table, std::string_view predefinedId) {
  const std::string id = predefinedId.empty() ? drawAndResetWeights(table) : std::string(predefinedId);
  if (id.empty() || id == "NO_DROP") return ChestType::NONE;
  const auto chest = enumValue(namesOf(ChestType{}), id);
  if (!chest) logError("Cannot parse ChestType enum from boss chest loot table roll: " + id);
  return static_cast<ChestType>(chest.value_or(0));
}

DungeonBoostType CmdRollDungeonBoostBoxTable(LootTable& table) {
  return static_cast<DungeonBoostType>(
      enumValue(namesOf(DungeonBoostType{}), drawAndResetWeights(table)).value_or(0));
}

std::string CmdRollDungeonBoostResourceBoxLootTable(const Player& player, LootTable& table) {
  excludeRows(table, [&](const std::string& id) {
    const auto* entry = App::ConfigShops::GetShopEntry(id);
    return entry && !bundleCanDrop(player, entry->Type);
  });
  std::string id = drawAndResetWeights(table);
  if (App::ConfigShops::GetShopEntry(id)) return id;
  logError("DungeonBoost ResourceBox contents is not a shop entry");
  return {};
}

std::string CmdRollPetBundleLootTable(const Player& player, LootTable& table) {
  excludeRows(table, [&](const std::string& id) {
    return !App::ConfigMeta::IsActivePetId(id) ||
           !std::ranges::count_if(player.collection.PetCollection, [&](auto& pet) { return pet.Id() == id; });
  });
  std::string id = drawAndResetWeights(table);
  if (tableRow<data::PetDatabase>(id)) return id;
  logError("No pet found for pet bundle loot table roll: " + id);
  return std::string(App::ConfigMeta::GetRandomActivePetId());
}

namespace {
// If this chest must drop a certain cloak for a lesson, sets all other weights in the table to 0 and
// returns true.
bool rigTableForLesson(const Player& player, LootTable& table, ChestType chest) {
  constexpr std::string_view lesson = "TUT052A", cloak = App::ConfigTutorials::FIXED_TUTORIAL_CLOAK_ITEM_ID;
  if (chest != ChestType::Basic001 || player.progress.hasCompletedTutorial(lesson)) return false;
  if (!std::ranges::count(table.Items, cloak, &LootTable::LootTableItem::Id)) {
    logError("Failed to rig Basic001 chest loot table, continuing normally..");
    table.resetWeights(true);
    return false;
  }
  for (auto& row : table.Items) row.Weight = row.Id == cloak ? 100 : 0;
  return true;
}
}  // namespace

void ModifyChestTableWeights(const Player& player, LootTable& table, ChestType chest, ChestDropType occasion,
                             const std::vector<ShopEntryType>& disallowed) {
  if (rigTableForLesson(player, table, chest)) return;
  const Fighter monster = player.squad.ActiveCharacter();
  const float luck = monster ? getGenericModifierForPerkType(*monster, data::PerkType::LuckItem) : 0;
  const ItemType forced = nextItemDropTypeIsForced(player);
  for (auto& row : table.Items) {
    if (const Item item = findItem(row.Id); item.Data) {
      if (luck > 0 && item.isLegendary())
        row.Weight += static_cast<int>(luck * static_cast<float>(row.Weight));
      if (!itemTypeCanDrop(player, item.Type) || (forced != ItemType::UNSPECIFIED && item.Type != forced) ||
          !isItemRarityAllowed(item.Rarity(), player.progress.getCurrentFloor(), occasion))
        row.Weight = 0;
    } else if (const auto* entry = App::ConfigShops::GetShopEntry(row.Id)) {
      const bool isMystery = entry->Type == ShopEntryType::MysteryItem;
      const bool isRevive = entry->Type == ShopEntryType::ReviveBundle;
      if (!bundleCanDrop(player, entry->Type) || (isRevive && !reviveBundlesCanDrop(player)) ||
          (isMystery && !itemTypeCanDrop(player, entry->ItemType)) ||
          (entry->Type == ShopEntryType::DiamondBundle && !diamondsCanDrop(player)) ||
          std::ranges::count(disallowed, entry->Type))
        row.Weight = 0;
    } else if (const auto* stone = App::ConfigRunestones::GetRunestoneData(row.Id)) {
      if (ownsAllRunestonesWithRarity(player, stone->Rarity)) row.Weight = 0;
    }
  }
}

namespace {
bool isForbidden(data::ItemType type) {
  switch (type) {
    case data::ItemType::Weapon: return activeModifier(data::DungeonModifierType::NoItemTypeDropWeapon);
    case data::ItemType::Armor: return activeModifier(data::DungeonModifierType::NoItemTypeDropArmor);
    case data::ItemType::Cloak: return activeModifier(data::DungeonModifierType::NoItemTypeDropCloak);
    default: return false;
  }
}
}  // namespace

bool itemTypeCanDrop(const Player& player, data::ItemType type, bool bypassRollHistory) {
  const auto& last = player.progress.ItemTypeRollHistory;
  return !isForbidden(type) && (bypassRollHistory || last.empty() || last.back() != type);
}
}  // namespace GameLogic
