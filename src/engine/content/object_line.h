#pragma once
#include "engine/content/reader.h"

// Reads what an object's own line sets, such as its position and size. Returns false if the caller must hide
// the object.
bool readObjectLineAndVisibility(const Node& line, SceneObject&, Reader&);

// Whether an object of a template belongs to a screen, not to the 3D scene. `lines` is the object's text in
// the content file.
bool belongsToScreen(const Node& lines);
