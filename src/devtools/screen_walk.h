#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "engine/scene/vector.h"

class SceneObject;
class Script;

namespace DebugView {
// Returns the object's path below its canvas, such as "Body/Tabs/Row".
std::string pathBelowCanvas(const SceneObject&);
// Returns the texts of the object and of all active objects inside it, joined into one text.
std::string wordsOn(SceneObject&);

// Taps once, and waits until no menu moves any more.
Routine<> tapAt(Vector2 place);
// Closes all menus, then taps the buttons in `way`, but skips one if the next is already on the screen. The
// entry "offer:frenzy" runs the command "offer frenzy".
Routine<> goToScreen(Ref<Script>, std::vector<std::string> way);
}  // namespace DebugView
