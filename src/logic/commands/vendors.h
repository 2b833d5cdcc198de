#pragma once
#include "logic/player/vendor.h"

namespace GameLogic {
// Despite its name, at most marks the goods as not seen by the player. Only a cheat and tests use this.
void CmdRefreshVendorInventory(bool refreshOnlyEmptySlots = false);
// Empties the pet vendor's shelf, and restarts the wait for new goods. Only a cheat and tests use this.
void CmdRefreshPetVendorInventory();
void CmdInspectVendorInventory(Vendor&);  // marks the goods as seen by the player. Only tests use this yet

// Returns an entry for a vendor's shelf; a random chest is chosen now. Nothing uses this yet.
ShopEntryInstance InstantiateShopEntry(const data::ShopEntry&);
}  // namespace GameLogic
