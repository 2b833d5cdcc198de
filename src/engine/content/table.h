#pragma once
#include "engine/content/reader.h"

// Adds a row to the table for each line. Two lines are special: `defaults` sets values for all rows below it,
// and `columns` names the fields of the rows that are indented below it.
void readRows(const Node& lines, void* rows, const Type& list, Reader&);
