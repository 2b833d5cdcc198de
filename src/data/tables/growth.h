#pragma once
#include <cmath>
#include <vector>

namespace data {
// How fast something grows with each level, as long as a tier lasts. Without a progress helper it stays as it
// is.
struct Growth {
  double increase = 0, progressHelper = 0, scale = 1;

  double at(int level) const {
    return (std::pow(1 + increase, level) * progressHelper - (progressHelper - 1)) * scale;
  }
};

// A table of growth: each row is a tier with a LevelThreshold() from which on it holds, and the growth(type)
// of everything that grows. The first tier holds from the beginning.

// By what factor something has grown at a level. Each tier adds what it grows between its first level and the
// next tier's, so that the way has no steps.
template <class Tier, class Type>
double CalculateProgressStatIncrease(const std::vector<Tier>& tiers, Type type, int level) {
  if (tiers.empty()) return 1;
  Growth current = tiers.front().growth(type);
  double sum = 0, begun = 0;
  for (size_t i = 1; i < tiers.size(); ++i) {
    const int last = tiers[i].LevelThreshold() - 1;
    if (last >= level) break;
    sum += current.at(last) - begun;
    current = tiers[i].growth(type);
    begun = current.at(last);
  }
  return sum + (current.at(level) - begun);
}

// None if there are no tiers.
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
