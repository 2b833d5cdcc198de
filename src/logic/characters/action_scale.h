#pragma once
#include "logic/characters/fighter.h"

namespace GameLogic {
// Returns by what factor a character's size enlarges its skills and cutscenes.
float actionScaleOf(Fighter);
}  // namespace GameLogic
