#pragma once
#include "player/characters/fighter.h"

namespace GameLogic {
// Whether the district's boss has been called. This stays true after the fight, until the next district
// begins.
bool isBossFight();
// Whether the whole squad fights, not only its leader: from the call of the boss until one side has won.
bool isWholeSquadOnField();
// Returns the boss that came first; null if no boss is alive.
Fighter getFirstAliveBoss();
// Returns which share of their full health all living bosses have left together; 0 if none lives.
double healthLeftToBosses();
// Returns which share of its full health the squad has left: the mean of all members.
double healthLeftToSquad();
}  // namespace GameLogic
