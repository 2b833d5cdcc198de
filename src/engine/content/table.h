#pragma once
#include "engine/content/reader.h"

// Reads the rows of a table from lines of content.
void readRows(const Node& lines, void* rows, const Type& list, Reader&);
