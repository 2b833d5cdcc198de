#pragma once
#include <string>

#include "engine/content/reader.h"

// Makes an object and everything below it from the lines of a template. All fields are read and all
// references are set before the object is activated and the first created() runs. The object stays inactive
// if `active` is false, or if the template says shown=no.
SceneObject& assemble(const Node& lines, std::string name, SceneObject& parent, Reader&, bool active);
