#pragma once
#include <functional>

#include "engine/content/notation.h"

// Returns the content with this path; `askedBy` is the `like=` that copies it.
using FindLikeness = std::function<const Node&(std::string_view resource, const Node& askedBy)>;

// Replaces each `like=X` by a copy of the line or file X.
void resolveLikes(Node& lines, const FindLikeness&, size_t& copiesLeft);
