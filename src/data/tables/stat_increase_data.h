#pragma once
#include <cmath>
#include <concepts>
#include <vector>

namespace data {
// A row that says how values grow from a certain level on. `Type` tells the values apart, for example as a
// BaseStat.
template <class Row, class Type>
concept IStatIncreaseData = requires(const Row& row, Type type) {
  { row.LevelThreshold() } -> std::same_as<int>;  // the first level for which the row applies
  { row.GetIncrease(type) } -> std::same_as<float>;
  { row.GetScale(type) } -> std::same_as<float>;
  { row.GetProgressHelper(type) } -> std::same_as<float>;
};

// Calculates values that grow with the level, like compound interest. `tiers` are the rows of a table, in the
// order of their levels.
namespace StatIncreaseDataHelper {
// Returns scale * (1 + progressHelper * ((1 + increase)^level - 1)).
template <class Tier, class Type>
  requires IStatIncreaseData<Tier, Type>
double GetStatProgressForTier(const Tier& tier, Type type, int level) {
  const double increase = tier.GetIncrease(type), helper = tier.GetProgressHelper(type);
  return (std::pow(1 + increase, level) * helper - (helper - 1)) * tier.GetScale(type);
}

// Returns the value at a level. Each tier sets the growth from its own level on. Without tiers, the value
// is 1.
template <class Tier, class Type>
double CalculateProgressStatIncrease(const std::vector<Tier>& tiers, Type type, int level) {
  if (tiers.empty()) return 1;
  // The first tier applies from level 0, whatever its threshold is.
  const Tier* current = &tiers.front();
  double sum = 0, begun = 0;
  for (size_t i = 1; i < tiers.size(); ++i) {
    const int last = tiers[i].LevelThreshold() - 1;
    if (last >= level) break;
    sum += GetStatProgressForTier(*current, type, last) - begun;
    current = &tiers[i];
    // `begun` is subtracted from the new tier's values: otherwise, the result would jump where the tier
    // begins.
    begun = GetStatProgressForTier(*current, type, last);
  }
  return sum + (GetStatProgressForTier(*current, type, level) - begun);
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
}  // namespace StatIncreaseDataHelper
}  // namespace data
