#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"

class Script;

namespace DebugView {
// Touches this place in a random clumsy way, such as slipping off. Throws if a control still looks pressed
// afterwards.
Routine<> touchClumsily(Ref<Script>, Vector2 place);
}  // namespace DebugView
