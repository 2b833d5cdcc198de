#pragma once
#include <functional>

#include "engine/content/notation.h"

// Returns the lines of the file `resource`. If there is no such file, throws an error that names the line
// `askedBy`, which refers to the file.
using FindLikeness = std::function<const Node&(std::string_view resource, const Node& askedBy)>;

// Replaces each `like=X` in these lines of content by a copy of X, and applies the changes that are written
// beside and below it. X is a line above in the same block, or a file if it contains a slash.
//
// `copiesLeft` is the number of lines and values that may still be copied. If more are needed, the function
// throws: a few lines that copy each other could otherwise grow into millions.
void resolveLikes(Node& lines, const FindLikeness&, size_t& copiesLeft);
