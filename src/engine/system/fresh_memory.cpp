#include "engine/system/fresh_memory.h"

#include <cstdlib>
#include <cstring>
#include <thread>
#include <vector>

// Allocates blocks, writes to them and frees them again, so that small allocations find their space there.
// The first byte of each block stays allocated, to keep the blocks apart. As one large block they would be
// used for large allocations, and the graphics library writes only into a few parts of those.
void prewarmHeap(size_t bytes) {
  constexpr size_t block = 128 * 1024;
  static auto& blocks = *new std::vector<void*>;  // never freed: the program may end before the thread does
  if (!blocks.empty()) return;  // another game in this process has called this function already
  while (blocks.size() * block < bytes) blocks.push_back(std::malloc(block));
  std::thread([] {
    for (void*& one : blocks) one = std::realloc(std::memset(one, 1, block), 1);
  }).detach();
}
