#pragma once
#include "engine/content/reader.h"

// Adds a row to the table for each line, except for lines named `defaults` or `columns`. A row begins with
// the values of the last `defaults` line above it. The rows below a `columns` line fill the fields that this
// line lists.
void readRows(const Node& lines, void* rows, const Type& list, Reader&);
