#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows one object of content with sample texts, without starting the game, and reloads it whenever a content
// file changes. Gallery/Surrounds says which frame is shown around an object, such as a popup. An error in a
// content file is shown on the screen until it is corrected. `language` is a column of Gallery/Texts, such as
// "German"; if it is empty, texts are not translated.
void previewResource(Scene&, const std::string& resource, const std::string& language = "");
