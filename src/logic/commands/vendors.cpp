#include "logic/commands/vendors.h"

#include <algorithm>

#include "data/balance/config_meta.h"
#include "data/enums/chest_type.h"
#include "data/enums/shop_entry_type.h"
#include "logic/events/shop_events.h"
#include "logic/game_state.h"
#include "logic/player/player.h"
#include "logic/time/server_time.h"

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
  const bool needsChest =
      entry.Type == data::ShopEntryType::SpecialChest && entry.ChestType == data::ChestType::NONE;
  return {.ShopEntry = &entry,
          .PrerolledChestType = needsChest ? data::ChestType::Special003 : data::ChestType::NONE};
}
}  // namespace GameLogic
