#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows one object of content/, and reloads it whenever a content file changes.
void previewResource(Scene&, const std::string& resource, const std::string& language = "");
