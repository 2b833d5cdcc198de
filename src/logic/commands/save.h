#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Waits until all requests are answered. An earlier save could lack a purchase.
Routine<> untilRequestsAreDone();

// Saves the profile on the game server, after all open requests.
Routine<bool> CmdSavePlayerDataToOnlineStorage();
}  // namespace GameLogic
