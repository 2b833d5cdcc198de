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
  const data::ShopEntry* ShopEntry = nullptr;  // null if the vendor's slot is empty
  bool Sold = false;
  int NumTimesPurchased = 0;
  // The chest that the player will get, already chosen so that he can see it.
  data::ChestType PrerolledChestType{};
  std::string PrerolledItemId;
};

// A vendor who sells a few goods. Players do not see vendors yet.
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
  // Returns the seconds until there are new goods; none if the time is unknown.
  std::optional<int64_t> getSecondsToNextVendorInventoryRefresh() const;
  // Returns the price in gems of the goods in this slot, counted from 1.
  int getSlotPrice(int slotNumber) const;
  int getNumberOfAllowedPurchases(int slotNumber) const;
  int getNumberUnsoldVendorItems() const;
  std::string getTitle() const;
  // Returns the heading above the vendor's bundles, if any. Nothing uses this yet.
  std::string getBundleSectionTitle() const;

  // Removes invalid goods, and returns whether the right number is left.
  bool enforceInventoryLegality();
};
}  // namespace GameLogic
