#pragma once
#include "logic/player/vendor.h"

namespace GameLogic {
// Despite its name, brings no new goods: marks the vendor's goods as not seen yet if some are sold. Does
// nothing if `refreshOnlyEmptySlots` is false. Only a cheat and tests use this.
void CmdRefreshVendorInventory(bool refreshOnlyEmptySlots = false);
// Removes the pet vendor's goods, and restarts the wait for new ones. Only a cheat and tests use this.
void CmdRefreshPetVendorInventory();
void CmdInspectVendorInventory(Vendor&);  // marks the goods as seen by the player. Only tests use this yet

// Creates goods for a vendor. If the entry is a special chest without a type, chooses its type at random.
// Nothing uses this yet.
ShopEntryInstance InstantiateShopEntry(const data::ShopEntry&);
}  // namespace GameLogic
