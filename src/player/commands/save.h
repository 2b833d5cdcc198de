#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Waits until all requests are answered. An earlier save could lack what the player has already paid for.
Routine<> WaitForRequestPipeline();

// Saves the whole profile on the game server, after all open requests. Returns false if that fails.
Routine<bool> CmdSavePlayerDataToOnlineStorage();
}  // namespace GameLogic
