#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace DevTools {
// A monster joins the collection, and the squad if there is room. False if it is there already.
Routine<bool> summonAnyhow(std::string id);
}  // namespace DevTools
