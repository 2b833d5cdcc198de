#pragma once
#include "engine/content/reader.h"

// Adds a row for each line. A row begins with the values of the last `defaults` line above it. Below a
// `columns` line, the values of each row fill the columns that are listed there.
void readRows(const Node& lines, void* rows, const Type& list, Reader&);
