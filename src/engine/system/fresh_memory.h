#pragma once
#include <cstddef>

// Makes the next small allocations faster, up to `bytes` in total: another thread does the first write into
// new memory, which is slow.
void prewarmHeap(size_t bytes);
