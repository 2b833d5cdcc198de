#pragma once
#include "engine/content/reader.h"

// Adds a row for each line. Before each come the values of a line `defaults`; below a line `columns`, a row's
// words fill the fields that stand there.
void readRows(const Node& lines, void* rows, const Type& list, Reader&);
