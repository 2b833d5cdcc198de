#pragma once
#include <string>

#include "engine/scene/scene.h"

// Previews one object of content without the game, with sample texts, and makes it again whenever a content
// file changes. Gallery/Surrounds says in which frame an object appears, such as the body of a popup. An
// error in a content file is shown on the screen until it is corrected. Some other languages have sample
// texts, too.
void previewResource(Scene&, const std::string& resource, const std::string& language = "");
