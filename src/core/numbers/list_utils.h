#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "engine/system/random.h"

namespace ListUtils {
// Removes an element in constant time: the last element takes its place.
template <class T>
void FastErase(std::vector<T>& list, size_t index) {
  if (index + 1 < list.size()) list[index] = std::move(list.back());
  list.pop_back();
}
}  // namespace ListUtils

namespace ExtensionMethods {
// Brings the elements into a random order.
template <class T>
void Shuffle(std::vector<T>& list, Random& random = gameRandom()) {
  for (size_t left = list.size(); left > 1; --left) {
    std::swap(list[static_cast<size_t>(random.whole(0, static_cast<int>(left)))], list[left - 1]);
  }
}
}  // namespace ExtensionMethods
