#pragma once
#include <cmath>
#include <vector>

namespace data {
// How a value grows with the level, like compound interest.
struct Growth {
  // The value at a level is scale * (1 + progressHelper * ((1 + increase)^level - 1)).
  double increase = 0, progressHelper = 0, scale = 1;

  double at(int level) const {
    return (std::pow(1 + increase, level) * progressHelper - (progressHelper - 1)) * scale;
  }
};

// Returns a value that grows with the level. Each tier in the list sets the growth from its own level on.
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
    // `begun` is subtracted from the new tier's values: otherwise, the result would jump where the tier
    // begins.
    begun = current.at(last);
  }
  return sum + (current.at(level) - begun);
}

// Returns the tier for this level, or the first tier if all begin later. Null if there are no tiers.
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
