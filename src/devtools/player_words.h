#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Plays for `minutes` like this `kindOfPlayer`, such as "lazy". If `isCareless`, also taps too often, and
// throws if that spends, for example, gems by accident.
Routine<> playByTaps(Ref<Script>, std::string kindOfPlayer, double minutes, bool isCareless = false);
}  // namespace DevTools
