#pragma once
#include <cstddef>

// Makes the next small allocations faster, up to `bytes` in total. The first write into new memory takes far
// longer than later ones, so another thread writes there before a frame needs the memory.
void prewarmHeap(size_t bytes);
