#pragma once
#include "engine/content/reader.h"

// Reads the pairs on an object's own line: at, size, rotation, scale, shown, tag, layer and the fields of
// RectTransform. Everything else belongs to a component. Returns false if the object has shown=no; the caller
// must then hide it.
bool readObjectLineAndVisibility(const Node& line, SceneObject&, Reader&);

// Whether an object with these lines belongs to a screen. It does if it has a Canvas, or if it or an object
// below it has a size or a position on a screen. Objects below that have their own Canvas do not count.
bool belongsToScreen(const Node& lines);
