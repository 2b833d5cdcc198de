#pragma once
#include "player/profile/vendor.h"

namespace GameLogic {
// Despite its name, brings no new goods. At most, marks the old goods as not seen yet. Only a cheat and tests
// use this.
void CmdRefreshVendorInventory(bool refreshOnlyEmptySlots = false);
// Removes the pet vendor's goods, but brings no new ones. Does nothing while the server's time is unknown.
// Only a cheat and tests use this.
void CmdRefreshPetVendorInventory();
void CmdInspectVendorInventory(Vendor&);  // marks the goods as seen by the player. Only tests use this yet

// Creates goods for a vendor, and chooses a type for a special chest that has none. Nothing uses this yet.
ShopEntryInstance InstantiateShopEntry(const data::ShopEntry&);
}  // namespace GameLogic
