#pragma once
#include <backend/BufferDescriptor.h>
#include <memory>
#include <utility>
#include <vector>

// Values for the graphics card. The library reads them later, on a thread of its own, so they stay until
// then.
template <class T>
filament::backend::BufferDescriptor keep(std::vector<T> values) {
  auto* kept = new std::vector<T>(std::move(values));
  return {kept->data(), kept->size() * sizeof(T),
          [](void*, size_t, void* kept) { delete static_cast<std::vector<T>*>(kept); }, kept};
}

// The same for what is made anew in each frame. It leaves an empty one that the library has read before: new
// memory costs several times what is written into it.
template <class T>
filament::backend::BufferDescriptor lend(std::vector<T>& values) {
  static std::vector<std::vector<T>> read;
  constexpr size_t most = 4;  // as many as are on their way while the graphics card keeps up
  auto* lent = new std::vector<T>(std::move(values));
  values = {};
  if (!read.empty()) {
    values = std::move(read.back());
    read.pop_back();
  }
  return {lent->data(), lent->size() * sizeof(T),
          [](void*, size_t, void* lent) {
            const std::unique_ptr<std::vector<T>> back(static_cast<std::vector<T>*>(lent));
            back->clear();
            if (read.size() < most) read.push_back(std::move(*back));
          },
          lent};
}
