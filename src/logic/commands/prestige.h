#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Begins a new campaign: the player gives up coins, energy, squad stats, squad perks and his progress, and
// gets tokens. Returns false if the server refuses; nothing has changed then.
Routine<bool> CmdPrestige();
}  // namespace GameLogic
