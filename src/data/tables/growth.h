#pragma once
#include <cmath>
#include <vector>

namespace data {
// How a value grows with the level, like compound interest.
struct Growth {
  // An `increase` of 0.1 adds 10 % at each level; `progressHelper` multiplies all that is added.
  double increase = 0, progressHelper = 0, scale = 1;

  double at(int level) const {
    return (std::pow(1 + increase, level) * progressHelper - (progressHelper - 1)) * scale;
  }
};

// Returns the factor by which something has grown at this level.
template <class Tier, class Type>
double CalculateProgressStatIncrease(const std::vector<Tier>& tiers, Type type, int level) {
  if (tiers.empty()) return 1;
  // The first tier applies from level 0, whatever its threshold is.
  Growth current = tiers.front().growth(type);
  double sum = 0, begun = 0;
  for (size_t i = 1; i < tiers.size(); ++i) {
    const int last = tiers[i].LevelThreshold() - 1;
    if (last >= level) break;
    sum += current.at(last) - begun;
    current = tiers[i].growth(type);
    // Without subtracting this, the result would jump where a new tier begins.
    begun = current.at(last);
  }
  return sum + (current.at(level) - begun);
}

// Returns the tier for this level; null if there are no tiers.
template <class Tier>
const Tier* GetTierForLevel(const std::vector<Tier>& tiers, int level) {
  const Tier* current = nullptr;
  for (auto& tier : tiers) {
    if (current && level < tier.LevelThreshold()) break;
    current = &tier;
  }
  return current;
}
}  // namespace data
