#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace DevTools {
// Adds the monster to the collection, and to the squad if that has a free place. Returns false if the player
// has it already, or if the server refuses.
Routine<bool> grantMonster(std::string id);
// Starts a frenzy. A player without a frenzy potion gets one. His profile is then saved first, because the
// server refuses a frenzy without a potion.
Routine<> forceBerserk();
}  // namespace DevTools
