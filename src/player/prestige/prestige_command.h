#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Lets the player start again in district 1, and gives him tokens and frenzy potions. If that fails, returns
// false and changes nothing.
Routine<bool> CmdPrestige();
}  // namespace GameLogic
