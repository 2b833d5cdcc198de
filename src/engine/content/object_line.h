#pragma once
#include "engine/content/reader.h"

// Reads the pairs on an object's own line: at, size, rotation, scale, shown, tag, layer and the fields of
// RectTransform. Everything else belongs to a component. Returns false if the object has shown=no; the caller
// must then hide it.
bool readObjectLineAndVisibility(const Node& line, SceneObject&, Reader&);

// Whether an object of a template belongs to a screen, not to the 3D scene. `lines` is what content writes
// for the object. It must have a Canvas, or it or an object inside it must have a size or a position on a
// screen. Inner objects that have their own Canvas do not count.
bool belongsToScreen(const Node& lines);
