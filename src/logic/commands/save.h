#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Waits until no request is open and all answers have been used. A save before that could contain the price
// of a purchase without the thing bought, or undo what the server has just given.
Routine<> untilRequestsAreDone();

// Sends the whole profile to the game server, as soon as no other request is open. Returns false if the
// server has not saved it. Sends nothing during a hard reset, or before the first lessons are done.
Routine<bool> CmdSavePlayerDataToOnlineStorage();
}  // namespace GameLogic
