#pragma once
#include "engine/content/reader.h"

// Reads an object's own line, with its position and size. Returns false if the caller must hide the object.
bool readLineAndReturnVisibility(const Node& line, SceneObject&, Reader&);

// Whether the object that `lines` describes belongs to a screen, not to the 3D scene.
bool belongsToScreen(const Node& lines);
