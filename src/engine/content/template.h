#pragma once
#include <string>

#include "engine/content/reader.h"

// Makes an object and everything below it from a template.
SceneObject& assemble(const Node& lines, std::string name, SceneObject& parent, Reader&, bool active);
