#pragma once
#include "engine/content/reader.h"

// Adds a row to the table for each line. A line `defaults` sets values for the rows below it, a line
// `columns` says which fields they fill.
void readRows(const Node& lines, void* rows, const Type& list, Reader&);
