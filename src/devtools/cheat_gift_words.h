#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace DebugView {
// Adds the monster to the collection and, if there is room, to the squad. Returns false if it was not added.
Routine<bool> grantMonster(std::string id);
// Starts a frenzy. A player without a frenzy potion gets one.
Routine<> forceBerserk();
}  // namespace DebugView
