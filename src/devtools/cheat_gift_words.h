#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace DevTools {
// Gives the player this monster; returns false if that fails.
Routine<bool> grantMonster(std::string id);
// Starts a frenzy. A player without a frenzy potion gets one.
Routine<> forceBerserk();
}  // namespace DevTools
