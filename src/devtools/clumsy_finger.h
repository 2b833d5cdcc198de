#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"

class Script;

namespace DevTools {
// Touches this place in one of several clumsy ways, chosen at random: the finger stays for 3 seconds, slips
// off, slips off and comes back, or ends on another control. Or, while it touches the screen, a second finger
// taps, the back key closes a menu, the phone is turned, or the app leaves the foreground. Throws if a
// control still looks pressed afterwards.
Routine<> touchClumsily(Ref<Script>, Vector2 place);
}  // namespace DevTools
