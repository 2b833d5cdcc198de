#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"

class Script;

namespace DevTools {
// A finger that does anything but tap: it lies for long, slips off, comes back, ends on something else, has
// company, or still lies there when the phone is turned or put away. Throws if a control takes it amiss.
Routine<> fumble(Ref<Script>, Vector2 place);
}  // namespace DevTools
