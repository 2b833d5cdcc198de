#pragma once
#include "engine/content/reader.h"

// Adds a row to the table for each line, except for `defaults` and `columns`, which say how to read the rows
// below them.
void readRows(const Node& lines, void* rows, const Type& list, Reader&);
