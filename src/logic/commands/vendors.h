#pragma once
#include "logic/player/vendor.h"

namespace GameLogic {
// Marks the vendor's goods as new if some are sold. Does nothing unless `refreshOnlyEmptySlots` is set.
void CmdRefreshVendorInventory(bool refreshOnlyEmptySlots = false);
// Empties the pet vendor's shelf, and restarts the time until its next goods. Nothing happens while the
// server's time is unknown.
void CmdRefreshPetVendorInventory();
void CmdInspectVendorInventory(Vendor&);  // marks the goods as seen by the player

// Returns an entry for a vendor's shelf. If it is a random special chest, the chest is chosen now.
ShopEntryInstance InstantiateShopEntry(const data::ShopEntry&);
}  // namespace GameLogic
