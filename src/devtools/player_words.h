#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Plays for this many minutes, only by taps. `who`: a kind of player, such as "newcomer", "lazy" or "hasty".
// `isCareless`: the player often taps again where he has just tapped. If he spends something or gives up a
// boss by such a tap, this throws at the end.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
