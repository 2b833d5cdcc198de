#pragma once
#include "logic/player/vendor.h"

namespace GameLogic {
// Despite its name, only marks the goods as not seen yet, if some are sold.
void CmdRefreshVendorInventory(bool refreshOnlyEmptySlots = false);
// Removes the pet vendor's goods, and restarts the wait for new ones.
void CmdRefreshPetVendorInventory();
void CmdInspectVendorInventory(Vendor&);  // marks the goods as seen by the player. Only tests use this yet

// Creates goods for a vendor. Nothing uses this yet.
ShopEntryInstance InstantiateShopEntry(const data::ShopEntry&);
}  // namespace GameLogic
