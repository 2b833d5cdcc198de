#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Plays for `minutes` like the player `who`, such as "lazy". If `isCareless`, also taps too often, and throws
// if that costs anything.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
