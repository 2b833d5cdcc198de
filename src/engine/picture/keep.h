#pragma once
#include <backend/BufferDescriptor.h>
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
