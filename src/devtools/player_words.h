#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Plays like this kind of player, such as "lazy", by taps alone. If `isCareless`, he taps too often, and the
// function throws if he loses something by that.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
