#pragma once
#include "logic/characters/fighter.h"

namespace GameLogic {
// Returns the scale of a character's skills and cutscenes, which grows with the character's size.
float actionScaleOf(Fighter);
}  // namespace GameLogic
