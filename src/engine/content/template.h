#pragma once
#include <string>

#include "engine/content/reader.h"

// Makes an object and everything below it from a template. All fields are set before any created() runs.
SceneObject& assemble(const Node& lines, std::string name, SceneObject& parent, Reader&, bool active);
