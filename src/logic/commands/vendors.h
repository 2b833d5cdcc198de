#pragma once
#include "logic/player/vendor.h"

namespace GameLogic {
// Despite its name, adds no new goods: at most, marks the old ones as not seen yet.
void CmdRefreshVendorInventory(bool refreshOnlyEmptySlots = false);
// Removes the pet vendor's goods, and restarts the wait for new ones.
void CmdRefreshPetVendorInventory();
void CmdInspectVendorInventory(Vendor&);  // marks the goods as seen by the player. Only tests use this yet

// Creates goods for a vendor. Nothing uses this yet.
ShopEntryInstance InstantiateShopEntry(const data::ShopEntry&);
}  // namespace GameLogic
