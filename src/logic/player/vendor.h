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
// What lies in one place of a vendor's table.
struct ShopEntryInstance {
  const data::ShopEntry* ShopEntry = nullptr;  // none if the catalogue does not know it any more
  bool Sold = false;
  int NumTimesPurchased = 0;
  data::ChestType PrerolledChestType{};  // known before it is bought
  std::string PrerolledItemId;
};

// Sells a few things that change by the hour. Places are counted from 1.
class Vendor : public Referable {
 public:
  enum class VendorType { AdventureVendor = 1, BossHuntVendor, PetVendor };

  VendorType Type = VendorType::AdventureVendor;
  std::vector<ShopEntryInstance> Inventory;
  int64_t LastRefreshTimestamp = 0;
  bool InventoryInspected = false;  // the player has looked at it
  bool ShowTaskPanelNotification = true;

  Vendor() = default;
  explicit Vendor(VendorType type) : Type(type) {}

  int getRefreshIntervalSeconds() const;
  // Nothing is known as long as the server's time is not, if the vendor goes by it.
  std::optional<int64_t> getSecondsToNextVendorInventoryRefresh() const;
  int getSlotPrice(int slotNumber) const;  // gems
  int getNumberOfAllowedPurchases(int slotNumber) const;
  int getNumberUnsoldVendorItems() const;
  std::string getTitle() const;
  std::string getBundleSectionTitle() const;  // empty for who has none

  // Takes away what cannot be sold. False if the table is not as full as it should be, and must be laid anew.
  bool enforceInventoryLegality();
};
}  // namespace GameLogic
