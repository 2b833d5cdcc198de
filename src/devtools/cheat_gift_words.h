#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace DevTools {
// Adds the monster to the collection, and to the squad if that has a free place. Returns false if the player
// has it already, or if the server refuses.
Routine<bool> forceSummon(std::string id);
// Starts a frenzy. If the player has no frenzy potion, he gets one. It is saved first: otherwise the server
// would refuse the frenzy.
Routine<> forceBerserk();
}  // namespace DevTools
