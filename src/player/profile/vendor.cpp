#include "player/profile/vendor.h"

#include <algorithm>

#include "data/balance/config_meta.h"
#include "data/enums/chest_type.h"
#include "data/enums/shop_entry_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/utf8.h"
#include "player/binder.h"
#include "player/time/server_time.h"

namespace GameLogic {
using namespace App::ConfigMeta;
using data::ShopEntryType;

int Vendor::getRefreshIntervalSeconds() const {
  switch (Type) {
    case VendorType::BossHuntVendor: return BH_VENDOR_REFRESH_INTERVAL_SECONDS;
    case VendorType::PetVendor: return PET_VENDOR_REFRESH_INTERVAL_SECONDS;
    default: return VENDOR_REFRESH_INTERVAL_SECONDS;
  }
}

std::optional<int64_t> Vendor::getSecondsToNextVendorInventoryRefresh() const {
  const bool usesServerTime = Type == VendorType::PetVendor && PET_VENDOR_SERVER_TIME_ENABLED;
  if (usesServerTime && !isServerTimeReliable()) return {};
  const int64_t elapsed = std::max<int64_t>(0, serverTime() - LastRefreshTimestamp);
  return std::max<int64_t>(0, getRefreshIntervalSeconds() - elapsed);
}

namespace {
template <class Numbers>
int ofSlot(const Numbers& numbers, int slotNumber, int otherwise) {
  return slotNumber < 1 || slotNumber > std::ssize(numbers) ? otherwise : numbers[size_t(slotNumber) - 1];
}
}  // namespace

int Vendor::getSlotPrice(int slotNumber) const {
  return ofSlot(Type == VendorType::PetVendor ? VENDOR_PET_SLOT_PRICES : VENDOR_SLOT_PRICES, slotNumber, 100);
}
int Vendor::getNumberOfAllowedPurchases(int slotNumber) const {
  return ofSlot(Type == VendorType::PetVendor ? VENDOR_PET_SLOT_NUM_ALLOWED_PURCHASES
                                              : VENDOR_SLOT_NUM_ALLOWED_PURCHASES,
                slotNumber, 1);
}
int Vendor::getNumberUnsoldVendorItems() const {
  return static_cast<int>(std::ranges::count(Inventory, false, &ShopEntryInstance::Sold));
}

std::string Vendor::getTitle() const {
  switch (Type) {
    case VendorType::BossHuntVendor: return upperCase(data::L("BH_VENDOR"));
    case VendorType::PetVendor: return upperCase(data::L("PET_VENDOR"));
    default: return upperCase(data::L("VENDOR"));
  }
}
std::string Vendor::getBundleSectionTitle() const {
  switch (Type) {
    case VendorType::BossHuntVendor: return upperCase(data::L("BH_VENDOR_PROMO_TITLE"));
    case VendorType::PetVendor: return {};
    default: return upperCase(data::L("VENDOR_PROMO_TITLE"));
  }
}

bool Vendor::enforceInventoryLegality() {
  std::erase_if(Inventory, [](const ShopEntryInstance& slot) {
    return !slot.ShopEntry || (slot.ShopEntry->Type == ShopEntryType::SpecialChest &&
                               slot.PrerolledChestType == data::ChestType::NONE);
  });
  return std::ssize(Inventory) == VENDOR_INVENTORY_SIZE;
}
}  // namespace GameLogic
