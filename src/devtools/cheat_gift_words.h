#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace DevTools {
// A monster joins the collection, and the squad if there is room. False if it is there already.
Routine<bool> forceSummon(std::string id);
// The squad rages. Whoever has no potion gets one, and the server knows of it.
Routine<> forceBerserk();
}  // namespace DevTools
