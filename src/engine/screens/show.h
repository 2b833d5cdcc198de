#pragma once
#include <string>

#include "engine/scene/scene.h"

// Previews one object of content without the game, with sample texts, and makes it again whenever a content
// file changes. Gallery/Surrounds says which frame is shown around an object, such as a popup. An error in a
// content file is shown on the screen until it is corrected. `language` is a column of Gallery/Texts, such as
// "German", from which texts are taken; empty: texts stay as content has them.
void previewResource(Scene&, const std::string& resource, const std::string& language = "");
