#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DebugView {
// Plays for `minutes` like this `kindOfPlayer`, such as "lazy". `isCareless` adds random extra taps. If one
// of them costs the player something, such as gems, the function throws when the time is over.
Routine<> playByTaps(Ref<Script>, std::string kindOfPlayer, double minutes, bool isCareless = false);
}  // namespace DebugView
