#pragma once
#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "core/numbers/math_util.h"
#include "engine/system/random.h"

// Functions that choose at random.
namespace LangUtil {
// Keys, each with its weight for a random choice.
template <class Key>
using Weights = std::vector<std::pair<Key, int>>;

// Chooses a key by the weights, at random or by `randomValue`. Returns a default value if the list is empty.
template <class Key>
Key GetKeyFromDictionaryWithWeights(const Weights<Key>& weights, std::optional<uint32_t> randomValue = {}) {
  int total = 0;
  for (auto& [key, weight] : weights) total += weight;
  // Because of the + 1, the first key can be chosen even if its weight is 0. It also prevents a division by 0
  // if all weights are 0.
  int left =
      randomValue ? MathUtil::RandomFromRange(0, total, *randomValue) : gameRandom().whole(0, total + 1);
  for (auto& [key, weight] : weights) {
    left -= weight;
    if (left <= 0) return key;
  }
  return {};
}

// Returns one element at random; a default value if the list is empty.
template <class T>
T GetRandomValueFromList(const std::vector<T>& list) {
  return list.empty() ? T{} : list[static_cast<size_t>(gameRandom().whole(0, static_cast<int>(list.size())))];
}
}  // namespace LangUtil
