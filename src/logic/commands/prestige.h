#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Begins a new campaign: the player gives up coins, energy, squad stats, squad perks and his progress, and
// gets tokens. Returns false, and changes nothing, if a purchase is still open, if the profile cannot be
// saved, or if the server refuses.
Routine<bool> CmdPrestige();
}  // namespace GameLogic
