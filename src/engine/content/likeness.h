#pragma once
#include <functional>

#include "engine/content/notation.h"

// Returns the lines of the content file that a `like=` copies. If there is no such file, throws an error that
// names the place of `askedBy`.
using FindLikeness = std::function<const Node&(std::string_view resource, const Node& askedBy)>;

// Replaces each `like=X` by a copy of X: a line above in the same block, or a file if X contains a slash.
// Throws if more than `copiesLeft` lines and values are copied.
void resolveLikes(Node& lines, const FindLikeness&, size_t& copiesLeft);
