#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Plays by taps alone, like a kind of player such as "lazy" or "child".
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
