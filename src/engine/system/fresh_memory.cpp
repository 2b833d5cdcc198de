#include "engine/system/fresh_memory.h"

#include <cstring>
#include <memory>
#include <thread>
#include <vector>

// Given back, the blocks are where this thread finds room for small things. What stays between them keeps
// them apart: as one, large things would take them.
void readyHeap(size_t bytes) {
  constexpr size_t block = 128 * 1024;
  static std::vector<std::unique_ptr<char>> between;
  std::vector<std::unique_ptr<char[]>> blocks;
  while (blocks.size() * block < bytes) {
    blocks.push_back(std::make_unique_for_overwrite<char[]>(block));
    between.push_back(std::make_unique<char>());
  }
  std::thread([blocks = std::move(blocks)] {
    for (auto& one : blocks) std::memset(one.get(), 1, block);
  }).detach();
}
