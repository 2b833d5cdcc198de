#pragma once
#include "logic/characters/fighter.h"

namespace GameLogic {
// Returns the scale of a character's skills and cutscenes, which grows with the character's size. For a pet,
// returns the scale for the active monster.
float actionScaleOf(Fighter);
}  // namespace GameLogic
