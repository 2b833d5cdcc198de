#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Until nobody waits for an answer, and whoever did has taken it. Else what the game then tells of the purse
// would bring what was paid without what was bought, and take away what the server has just given.
Routine<> untilRequestsAreDone();

// Sends the whole profile to the game server, now. False if it is not saved: the server has refused it, or
// the game is just beginning anew.
Routine<bool> CmdSavePlayerDataToOnlineStorage();
}  // namespace GameLogic
