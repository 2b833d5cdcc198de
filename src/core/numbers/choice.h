#pragma once
#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "engine/system/random.h"

// Chances by key, in the order in which a table lists them: the choice depends on it.
template <class Key>
using Weights = std::vector<std::pair<Key, int>>;

// A key by its weight. The first one has a chance more than its weight says, so it is chosen when all are 0.
// The same `randomValue` gives the same key each time; without one the dice fall.
template <class Key>
Key GetKeyFromDictionaryWithWeights(const Weights<Key>& weights, std::optional<uint32_t> randomValue = {}) {
  int total = 0;
  for (auto& [key, weight] : weights) total += weight;
  int left =
      randomValue ? static_cast<int>(*randomValue % (int64_t{total} + 1)) : gameRandom().whole(0, total + 1);
  for (auto& [key, weight] : weights) {
    left -= weight;
    if (left <= 0) return key;
  }
  return {};
}

// Any of them; a fresh value if there are none.
template <class T>
T GetRandomValueFromList(const std::vector<T>& list) {
  return list.empty() ? T{} : list[static_cast<size_t>(gameRandom().whole(0, static_cast<int>(list.size())))];
}

template <class T>
void Shuffle(std::vector<T>& list) {
  for (size_t left = list.size(); left > 1; --left) {
    std::swap(list[static_cast<size_t>(gameRandom().whole(0, static_cast<int>(left)))], list[left - 1]);
  }
}
