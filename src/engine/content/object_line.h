#pragma once
#include "engine/content/reader.h"

// The pairs on an object's own line: at, size, rotation, scale, shown, tag and layer, and what RectTransform
// adds. What else an object can do stands behind the :Name of a component. False if
// the object begins hidden, which is left to the caller.
bool readObjectLine(const Node& line, SceneObject&, Reader&);

// Whether an object made from these lines lies on a screen, wherever it is put: it has a canvas, or a place
// or size on one is written here or below.
bool belongsToScreen(const Node& lines);
