#pragma once
#include <cstddef>

// Makes the next small allocations faster, up to `bytes` in total.
void prewarmHeap(size_t bytes);
