#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows one object from content/ in an otherwise empty 3D world, and creates it again whenever a content file
// changes. If it has no light of its own, it gets that of a studio. If it has no camera of its own, it turns
// round before one. Returns false, and shows nothing, if the object has nothing for the 3D world.
bool showInWorld(Scene&, const std::string& resource);
