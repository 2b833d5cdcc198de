#pragma once
#include <string>

#include "engine/content/reader.h"

// Makes an object and all below it from the lines of a template. Its fields are read and its references bound
// before it is switched on and the first `created` runs; unless it is `active`, it stays off.
SceneObject& assemble(const Node& lines, std::string name, SceneObject& parent, Reader&, bool active);
