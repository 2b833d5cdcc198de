#pragma once
#include <functional>

#include "engine/content/notation.h"

// Returns the content at the path `resource`. If there is none, throws an error with the place of `askedBy`.
using FindLikeness = std::function<const Node&(std::string_view resource, const Node& askedBy)>;

// Replaces each `like=X` by a copy of the line or file X. Throws if the copies grow too large.
void resolveLikes(Node& lines, const FindLikeness&, size_t& copiesLeft);
