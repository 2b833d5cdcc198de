#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Plays for so many minutes, by taps alone. `who` is a kind of player, such as "newcomer", "lazy" or "hasty".
// If `isCareless` is set, he goes on tapping where he has just tapped, and this throws if that costs him
// anything.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
