#pragma once
#include <string>

#include "engine/content/reader.h"

// Makes an object and everything below it from the lines of a template. All fields are read and all
// references are set before the object is activated and the first created() runs. If `active` is false, the
// object stays inactive.
SceneObject& assemble(const Node& lines, std::string name, SceneObject& parent, Reader&, bool active);
