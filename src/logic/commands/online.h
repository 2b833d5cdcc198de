#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Sends the whole profile to the game server, now. False if it is not saved: the server has refused it, or
// the game is just beginning anew.
Routine<bool> CmdSavePlayerDataToOnlineStorage();
}  // namespace GameLogic
