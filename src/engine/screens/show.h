#pragma once
#include <string>

#include "engine/scene/scene.h"

// Shows one authored object alone, with its sample texts, and makes it anew whenever a content file changes.
// A popup's body stands in its frame, over the fight: Gallery/Surrounds says what belongs where.
// What was wrong in a file stands on the screen until it is mended. Sample screens know some other languages
// too.
void showResource(Scene&, const std::string& resource, const std::string& language = "");
