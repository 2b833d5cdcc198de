#include "engine/system/fresh_memory.h"

#include <cstdlib>
#include <cstring>
#include <thread>
#include <vector>

// Given back, the blocks are where this thread finds room for small things. The first bytes of each stay, and
// keep them apart: as one, large things would take them, of which the graphics library writes into few.
void prewarmHeap(size_t bytes) {
  constexpr size_t block = 128 * 1024;
  static auto& blocks = *new std::vector<void*>;  // the program may end before the thread does
  if (!blocks.empty()) return;                    // an earlier game of this program has done it
  while (blocks.size() * block < bytes) blocks.push_back(std::malloc(block));
  std::thread([] {
    for (void*& one : blocks) one = std::realloc(std::memset(one, 1, block), 1);
  }).detach();
}
