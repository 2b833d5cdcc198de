#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows an object from content/ in 3D; returns false if it has no 3D parts.
bool previewInWorld(Scene&, const std::string& resource);
