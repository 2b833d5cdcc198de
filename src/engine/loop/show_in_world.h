#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows an object from content/ in an empty 3D world. Returns false if the object has nothing to show there.
bool previewInWorld(Scene&, const std::string& resource);
