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
  const data::ShopEntry* ShopEntry = nullptr;  // null if the catalogue no longer has it
  bool Sold = false;
  int NumTimesPurchased = 0;
  data::ChestType PrerolledChestType{};  // drawn in advance, so that the player sees it before he buys
  std::string PrerolledItemId;
};

// Sells a few goods that change after some hours. Its slots are counted from 1.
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
  // Returns none if this vendor uses the server's time and that is unknown.
  std::optional<int64_t> getSecondsToNextVendorInventoryRefresh() const;
  int getSlotPrice(int slotNumber) const;  // price in gems
  int getNumberOfAllowedPurchases(int slotNumber) const;
  int getNumberUnsoldVendorItems() const;
  std::string getTitle() const;
  std::string getBundleSectionTitle() const;  // empty if the vendor has no bundles

  // Removes goods that cannot be sold. Returns false if the number of goods is wrong then: all have to be
  // drawn again.
  bool enforceInventoryLegality();
};
}  // namespace GameLogic
