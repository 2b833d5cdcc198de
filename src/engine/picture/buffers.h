#pragma once
#include <backend/BufferDescriptor.h>
#include <memory>
#include <utility>
#include <vector>

// Values for the graphics card. The library reads them later, on a thread of its own, so they stay until
// then.
template <class T>
filament::backend::BufferDescriptor ownedBuffer(std::vector<T> values) {
  auto* kept = new std::vector<T>(std::move(values));
  return {kept->data(), kept->size() * sizeof(T),
          [](void*, size_t, void* kept) { delete static_cast<std::vector<T>*>(kept); }, kept};
}

// Empty lists that have held such values before: new memory costs several times what is written into it.
template <class T>
std::vector<std::vector<T>>& spareLists() {
  static std::vector<std::vector<T>> lists;
  return lists;
}
template <class T>
std::vector<T> spareList() {
  auto& all = spareLists<T>();
  if (all.empty()) return {};
  std::vector<T> one = std::move(all.back());
  all.pop_back();
  return one;
}

// The same as `keep` for what is made anew in each frame. It leaves a spare list.
template <class T>
filament::backend::BufferDescriptor pooledBuffer(std::vector<T>& values) {
  constexpr size_t most = 4;  // as many as are on their way while the graphics card keeps up
  auto* lent = new std::vector<T>(std::exchange(values, spareList<T>()));
  return {lent->data(), lent->size() * sizeof(T),
          [](void*, size_t, void* lent) {
            const std::unique_ptr<std::vector<T>> back(static_cast<std::vector<T>*>(lent));
            back->clear();
            if (spareLists<T>().size() < most) spareLists<T>().push_back(std::move(*back));
          },
          lent};
}
