#pragma once
#include "logic/characters/fighter.h"

namespace GameLogic {
// What somebody does grows with him: the areas and speeds of his skills, and the scenes that he plays.
float actionScaleOf(Fighter);
}  // namespace GameLogic
