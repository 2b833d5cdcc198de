#pragma once
#include <functional>

#include "engine/content/notation.h"

// The lines of another file; fails at the line that asks if there is none.
using FindLikeness = std::function<const Node&(std::string_view resource, const Node& askedBy)>;

// Replaces every `like=X` in these lines by a copy of X with the changes that are written there. X is a line
// above in the same block, or a file if it holds a slash. `room` is how many lines and values there may be
// yet: a few that are like each other can grow into millions.
void resolveLikes(Node& lines, const FindLikeness&, size_t& room);
