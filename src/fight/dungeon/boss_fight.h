#pragma once
#include "player/characters/fighter.h"

namespace GameLogic {
// Whether the district's boss has been called. This stays true after the fight, until the next district
// begins.
bool isBossFight();
// Returns the boss that came first; null if no boss is alive.
Fighter getFirstAliveBoss();
}  // namespace GameLogic
