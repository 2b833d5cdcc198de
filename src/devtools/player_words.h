#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Plays like this kind of player, such as "lazy". If `isCareless`, taps too often, and throws if the player
// loses something by that.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
