#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows an authored object alone, and makes it anew whenever a content file changes. No, if nothing of it
// stands in the world. What brings no camera or light of its own turns round before a plain wall.
bool showInWorld(Scene&, const std::string& resource);
