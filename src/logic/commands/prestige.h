#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Lets the player begin anew, in exchange for tokens. Returns false, and changes nothing, if the profile
// cannot be saved or the server refuses.
Routine<bool> CmdPrestige();
}  // namespace GameLogic
