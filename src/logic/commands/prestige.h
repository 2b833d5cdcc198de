#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Gives up coins, squad and way for tokens. False if the server has refused it: then everything is as before.
Routine<bool> CmdPrestige();
}  // namespace GameLogic
