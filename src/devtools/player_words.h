#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Somebody plays by taps for so many minutes: a newcomer, a lazy or a hasty one.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes);
}  // namespace DevTools
