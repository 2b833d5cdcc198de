#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows an object from content/ alone, and makes it again whenever a content file changes. If it has no
// camera or light of its own, it turns round in a plain studio. Returns false, and does nothing, if it has
// nothing for the 3D world.
bool showInWorld(Scene&, const std::string& resource);
