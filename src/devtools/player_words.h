#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Plays for `minutes` by taps alone, like the kind of player `who`, such as "lazy". If `isCareless`, also
// makes unplanned taps, and throws if they have cost the player something.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
