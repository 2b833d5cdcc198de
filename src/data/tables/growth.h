#pragma once
#include <cmath>
#include <vector>

namespace data {
// How a value grows with the level, within one tier of a growth table. Each level adds the share `increase`
// to the value, like compound interest. progressHelper multiplies this growth: at 0, the value stays the
// same.
struct Growth {
  double increase = 0, progressHelper = 0, scale = 1;

  double at(int level) const {
    return (std::pow(1 + increase, level) * progressHelper - (progressHelper - 1)) * scale;
  }
};

// A growth table is a list of tiers. Each tier has LevelThreshold(), the level from which it applies, and
// growth(type) for each thing that grows. The first tier applies from level 0, whatever its threshold is.

// Returns the factor by which something has grown at this level. Each tier adds only the growth of the levels
// that belong to it, so that the factor does not jump where a new tier begins.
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

// Returns the last tier that begins at or before this level, or the first tier if all begin later. Null if
// there are no tiers.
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
