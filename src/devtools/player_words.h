#pragma once
#include <string>

#include "engine/loop/script.h"

namespace DevTools {
// Simulates a player of the kind `who`, such as "lazy" or "child", by taps and keys.
Routine<> playByTaps(Ref<Script>, std::string who, double minutes, bool isCareless = false);
}  // namespace DevTools
