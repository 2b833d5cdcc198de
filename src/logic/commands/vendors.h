#pragma once
#include "logic/player/vendor.h"

namespace GameLogic {
// What is sold fills up again in its own time: the player is told that there is something new.
void CmdRefreshVendorInventory(bool refreshOnlyEmptySlots = false);
// Clears the table, if the time is known by which this vendor goes.
void CmdRefreshPetVendorInventory();
void CmdInspectVendorInventory(Vendor&);  // the player has looked at it

// A thing for the table. It is known at once which special chest it is.
ShopEntryInstance InstantiateShopEntry(const data::ShopEntry&);
}  // namespace GameLogic
