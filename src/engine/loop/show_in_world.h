#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows one object from content/ in an otherwise empty 3D world, and creates it again whenever a content file
// changes. If it has no camera or light of its own, it turns round in a plain studio. Returns false, and
// shows nothing, if the object has nothing for the 3D world.
bool showInWorld(Scene&, const std::string& resource);
