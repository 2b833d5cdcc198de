#include "engine/system/fresh_memory.h"

#include <cstdlib>
#include <cstring>
#include <thread>
#include <vector>

// Makes the next small allocations faster: another thread does the slow first write into new memory.
void prewarmHeap(size_t bytes) {
  constexpr size_t block = 128 * 1024;
  // Never freed: the thread below may still use it while the program ends.
  static auto& blocks = *new std::vector<void*>;
  if (!blocks.empty()) return;  // only the first call prepares memory
  while (blocks.size() * block < bytes) blocks.push_back(std::malloc(block));
  std::thread([] {
    // Keep one byte of each block. Otherwise the freed blocks would join, and one large buffer could take the
    // memory meant for small allocations.
    for (void*& one : blocks) one = std::realloc(std::memset(one, 1, block), 1);
  }).detach();
}
