#pragma once
#include "logic/player/vendor.h"

namespace GameLogic {
// Despite its name, only marks the goods as not seen by the player, if some are sold and
// `refreshOnlyEmptySlots` is set. Only a cheat and tests use this.
void CmdRefreshVendorInventory(bool refreshOnlyEmptySlots = false);
// Empties the pet vendor's shelf, and restarts the time until its next goods. Nothing happens while the
// server's time is unknown. Only a cheat and tests use this function.
void CmdRefreshPetVendorInventory();
void CmdInspectVendorInventory(Vendor&);  // marks the goods as seen by the player. Only tests use this yet

// Returns an entry for a vendor's shelf. If it is a random special chest, the chest is chosen now. Nothing
// uses this yet.
ShopEntryInstance InstantiateShopEntry(const data::ShopEntry&);
}  // namespace GameLogic
