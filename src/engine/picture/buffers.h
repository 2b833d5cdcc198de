#pragma once
#include <backend/BufferDescriptor.h>
#include <memory>
#include <utility>
#include <vector>

// Returns a buffer with these values for Filament, which reads them later, on its own thread, and then frees
// them.
template <class T>
filament::backend::BufferDescriptor ownedBuffer(std::vector<T> values) {
  auto* kept = new std::vector<T>(std::move(values));
  return {kept->data(), kept->size() * sizeof(T),
          [](void*, size_t, void* kept) { delete static_cast<std::vector<T>*>(kept); }, kept};
}

// Returns empty vectors for moveIntoPooledBuffer() to use again. They keep their memory, because new memory
// is slow to write.
template <class T>
std::vector<std::vector<T>>& spareLists() {
  static std::vector<std::vector<T>> lists;
  return lists;
}
template <class T>
std::vector<T> takeSpareList() {
  auto& all = spareLists<T>();
  if (all.empty()) return {};
  std::vector<T> one = std::move(all.back());
  all.pop_back();
  return one;
}

// Moves the values into a buffer for Filament. Reuses memory, for values that change in each frame.
template <class T>
filament::backend::BufferDescriptor moveIntoPooledBuffer(std::vector<T>& values) {
  // How many std::vector<T> are kept for reuse. More would only take up memory: Filament seldom needs more
  // than four at a time.
  constexpr size_t most = 4;
  auto* lent = new std::vector<T>(std::exchange(values, takeSpareList<T>()));
  return {lent->data(), lent->size() * sizeof(T),
          [](void*, size_t, void* lent) {
            const std::unique_ptr<std::vector<T>> back(static_cast<std::vector<T>*>(lent));
            back->clear();
            if (spareLists<T>().size() < most) spareLists<T>().push_back(std::move(*back));
          },
          lent};
}
