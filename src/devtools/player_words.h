#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Somebody plays by taps for so many minutes: a newcomer, a lazy or a hasty one. One who is careless taps on
// where he has tapped, and fails if that costs him anything.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
