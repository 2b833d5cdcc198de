#pragma once
#include <functional>

#include "engine/content/notation.h"

// Finds the content file that is to be copied for a `like=`, and returns its lines. If there is no such file,
// throws an error that names the place of `askedBy`, the `like=` in question.
using FindLikeness = std::function<const Node&(std::string_view resource, const Node& askedBy)>;

// Replaces each `like=X` in the content by a copy of X. X is a line above in the same block, or a file if it
// contains a slash. What is written beside and below `like=X` changes the copy.
//
// `copiesLeft` limits how many lines and values may be copied, and is lowered by each copy. Throws if it is
// used up: a few lines that copy each other could otherwise grow into millions.
void resolveLikes(Node& lines, const FindLikeness&, size_t& copiesLeft);
