#pragma once
#include <optional>
#include <string>
#include <vector>

#include "data/balance/shops.h"
#include "engine/scene/ref.h"

namespace data {
enum class ChestType : int;
}

namespace GameLogic {
// One of the goods that a vendor sells.
struct ShopEntryInstance {
  const data::ShopEntry* ShopEntry = nullptr;  // null if the catalogue lacks this entry
  bool Sold = false;
  int NumTimesPurchased = 0;
  // Meant for a random chest, chosen before the sale so that the player can see it. No vendor sells chests
  // yet.
  data::ChestType PrerolledChestType{};
  std::string PrerolledItemId;
};

// A vendor with a few goods in slots, which are counted from 1. Nothing shows vendors to the player yet.
class Vendor : public Referable {
 public:
  enum class VendorType { AdventureVendor = 1, BossHuntVendor, PetVendor };

  VendorType Type = VendorType::AdventureVendor;
  std::vector<ShopEntryInstance> Inventory;
  int64_t LastRefreshTimestamp = 0;
  bool InventoryInspected = false;  // whether the player has looked at the goods
  bool ShowTaskPanelNotification = true;

  Vendor() = default;
  explicit Vendor(VendorType type) : Type(type) {}

  int getRefreshIntervalSeconds() const;
  // Returns the seconds until the vendor gets new goods; none if the server's time is needed but unknown.
  std::optional<int64_t> getSecondsToNextVendorInventoryRefresh() const;
  // Returns what the goods in this slot cost, in gems. Slots are counted from 1. Only tests use this yet.
  int getSlotPrice(int slotNumber) const;
  int getNumberOfAllowedPurchases(int slotNumber) const;
  int getNumberUnsoldVendorItems() const;
  std::string getTitle() const;
  // Returns the heading above the vendor's bundles; empty for the vendor of pets. Nothing uses this yet.
  std::string getBundleSectionTitle() const;

  // Removes goods that cannot be sold. Returns whether exactly VENDOR_INVENTORY_SIZE goods are left.
  bool enforceInventoryLegality();
};
}  // namespace GameLogic
