#pragma once
#include "player/characters/fighter.h"

namespace GameLogic {
// Returns the scale of a character's skills and cutscenes. For a pet, the size of the active monster decides.
float actionSizeFactorOf(Fighter);
}  // namespace GameLogic
