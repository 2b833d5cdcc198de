#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows an object from content/ in an empty 3D world, and anew whenever a content file changes. Returns false
// if the object has nothing to show there.
bool previewInWorld(Scene&, const std::string& resource);
