#include "player/commands/vendors.h"

#include <algorithm>

#include "core/numbers/lang_util.h"
#include "data/balance/config_meta.h"
#include "data/enums/chest_type.h"
#include "data/enums/shop_entry_type.h"
#include "player/events/shop_events.h"
#include "player/game_state.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"

namespace GameLogic {
using App::ConfigMeta::VENDOR_INVENTORY_SIZE;

void CmdRefreshVendorInventory(bool refreshOnlyEmptySlots) {
  if (!refreshOnlyEmptySlots) return;
  Vendor& vendor = player().shop.Vendor;
  if (!std::ranges::count(vendor.Inventory, true, &ShopEntryInstance::Sold)) return;
  vendor.InventoryInspected = false;
  shopEvents().VendorInventoryRefreshed(vendor);
}

void CmdRefreshPetVendorInventory() {
  Vendor& vendor = player().shop.PetVendor;
  if (!vendor.getSecondsToNextVendorInventoryRefresh()) return;
  vendor.Inventory.assign(VENDOR_INVENTORY_SIZE, {});
  vendor.LastRefreshTimestamp = serverTime();
  vendor.InventoryInspected = false;
  shopEvents().VendorInventoryRefreshed(vendor);
}

void CmdInspectVendorInventory(Vendor& vendor) {
  vendor.InventoryInspected = true;
  shopEvents().VendorInventoryInspected(vendor);
}

ShopEntryInstance InstantiateShopEntry(const data::ShopEntry& entry) {
  if (entry.Type != data::ShopEntryType::SpecialChest || entry.ChestType != data::ChestType::NONE)
    return {.ShopEntry = &entry};
  std::vector<data::ChestType> known;  // special chests that the player has opened before
  for (const auto chest : App::ConfigMeta::BOSS_CHESTS_SPECIAL) {
    if (player().progress.CumulativeHeroStats->ChestsByType.contains(chest)) known.push_back(chest);
  }
  return {.ShopEntry = &entry,
          .PrerolledChestType =
              known.empty() ? data::ChestType::Special003 : LangUtil::GetRandomValueFromList(known)};
}
}  // namespace GameLogic
