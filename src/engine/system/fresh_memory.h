#pragma once
#include <cstddef>

// What is written first into new memory costs far more than all that follows. Another thread does it for the
// next so many bytes that small things will take, before any frame needs them.
void prewarmHeap(size_t bytes);
