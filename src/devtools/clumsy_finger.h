#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"

class Script;

namespace DevTools {
// Touches this place in a clumsy way: the finger stays for long, slips off, slips off and comes back, or ends
// on another control. Or, while it touches the screen, a second finger taps, the back key is pressed, the
// phone is turned, or the app leaves the foreground. Throws if a control still looks pressed afterwards.
Routine<> touchClumsily(Ref<Script>, Vector2 place);
}  // namespace DevTools
