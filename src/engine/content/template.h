#pragma once
#include <string>

#include "engine/content/reader.h"

// Makes an object and all below it from the lines of a template. It is switched off and complete: its fields
// are read and its references bound, and no `created` has run yet.
SceneObject& assemble(const Node& lines, std::string name, SceneObject& parent, Reader&);
