#include "engine/system/fresh_memory.h"

#include <cstdlib>
#include <cstring>
#include <thread>
#include <vector>

// Prepares memory for small allocations: allocates blocks, writes to them, and frees all but the first byte
// of each. These bytes keep the free blocks apart. Otherwise the blocks would join, and the graphics library
// would get them for its large allocations. It hardly writes to those, so the preparation would be wasted.
void prewarmHeap(size_t bytes) {
  constexpr size_t block = 128 * 1024;
  // Never freed: the thread below may still use it while the program ends.
  static auto& blocks = *new std::vector<void*>;
  if (!blocks.empty()) return;  // an earlier call has prepared the memory already
  while (blocks.size() * block < bytes) blocks.push_back(std::malloc(block));
  std::thread([] {
    for (void*& one : blocks) one = std::realloc(std::memset(one, 1, block), 1);
  }).detach();
}
