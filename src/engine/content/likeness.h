#pragma once
#include <functional>

#include "engine/content/notation.h"

// Returns the content at the path `resource` for `askedBy`, the `like=` that copies it. Throws if there is
// none.
using FindLikeness = std::function<const Node&(std::string_view resource, const Node& askedBy)>;

// Replaces each `like=X` by a copy of the line or file X. Throws if there are then more than `copiesLeft`
// lines and values.
void resolveLikes(Node& lines, const FindLikeness&, size_t& copiesLeft);
