#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Waits until no request is open and all answers have been used. An earlier save could contain a price
// without the thing bought.
Routine<> untilRequestsAreDone();

// Sends the whole profile to the game server, as soon as no other request is open. Returns false if the
// server has not saved it.
Routine<bool> CmdSavePlayerDataToOnlineStorage();
}  // namespace GameLogic
