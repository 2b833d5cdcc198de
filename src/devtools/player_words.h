#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Plays for this many minutes, only by taps. `who`: a kind of player, such as "newcomer", "lazy" or "hasty".
// `isCareless`: the player goes on tapping where he has just tapped. If that has cost him anything, this
// throws at the end.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
