#pragma once
#include "logic/characters/fighter.h"

namespace GameLogic {
// Returns by what factor a character's size enlarges its skills and its cutscenes. For a pet, the size of the
// active monster counts.
float actionScaleOf(Fighter);
}  // namespace GameLogic
