#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows one object of content without starting the game, and reloads it whenever a content file changes.
//
// `language`: a column of the table Gallery/Texts, such as "German"; empty: texts are not translated.
void previewResource(Scene&, const std::string& resource, const std::string& language = "");
