#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Lets the player begin anew, in exchange for tokens. If that fails, returns false and changes nothing.
Routine<bool> CmdPrestige();
}  // namespace GameLogic
