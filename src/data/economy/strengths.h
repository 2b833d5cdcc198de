#pragma once
#include <algorithm>
#include <array>

#include "data/enums/characters.h"

namespace data {
enum class FeatureType : int;

constexpr size_t squadSize = 3;  // monsters that go along

// What coins raise for the whole squad, in the order of the tabs.
struct Strength {
  SquadUpgradeStatType type;  // as perks and the profile call it
  BaseStat stat;
  FeatureType feature;  // with which its tab opens
  const char *title, *icon;
};
extern const std::array<Strength, 3> strengths;

// Or none, for what the squad does not raise.
inline const Strength* strengthOf(BaseStat stat) {
  const auto found = std::ranges::find(strengths, stat, &Strength::stat);
  return found == strengths.end() ? nullptr : &*found;
}
inline const Strength* strengthOf(SquadUpgradeStatType type) {
  const auto found = std::ranges::find(strengths, type, &Strength::type);
  return found == strengths.end() ? nullptr : &*found;
}
}  // namespace data
