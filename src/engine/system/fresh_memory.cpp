#include "engine/system/fresh_memory.h"

#include <cstdlib>
#include <cstring>
#include <thread>
#include <vector>

void prewarmHeap(size_t bytes) {
  constexpr size_t block = 128 * 1024;
  // Never freed: the thread below may still use it while the program ends.
  static auto& blocks = *new std::vector<void*>;
  if (!blocks.empty()) return;  // an earlier call has prepared the memory already
  while (blocks.size() * block < bytes) blocks.push_back(std::malloc(block));
  // The first write into new memory is slow, so another thread does it.
  std::thread([] {
    // A byte of each block stays, so that no large buffer can take this memory.
    for (void*& one : blocks) one = std::realloc(std::memset(one, 1, block), 1);
  }).detach();
}
