#pragma once
#include <functional>

#include "engine/content/notation.h"

// Returns the lines of the content file that `askedBy` copies with `like=`. Throws if there is no such file.
using FindLikeness = std::function<const Node&(std::string_view resource, const Node& askedBy)>;

// Replaces each `like=X` by a copy of the line or file X. Throws if the written and the copied lines and
// values are more than `copiesLeft`.
void resolveLikes(Node& lines, const FindLikeness&, size_t& copiesLeft);
