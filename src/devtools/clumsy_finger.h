#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"

class Script;

namespace DevTools {
// Touches this place in a clumsy way: the finger stays for long, slips off, slips off and comes back, or ends
// on another control. Or there is a second finger, or the phone is turned or the app leaves the foreground
// meanwhile. Throws if a control still looks pressed afterwards.
Routine<> touchClumsily(Ref<Script>, Vector2 place);
}  // namespace DevTools
