#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows one object from content/ in an otherwise empty 3D world, and creates it again whenever a content file
// changes. If the object has no light of its own, it is lit as in a studio. If it has no camera of its own,
// one is added, and the object turns in front of it. Returns false, and shows nothing, if the object has no
// model, effect, camera or sprite for the 3D world.
bool previewInWorld(Scene&, const std::string& resource);
