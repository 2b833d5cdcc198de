#pragma once
#include <algorithm>
#include <array>

#include "data/enums/characters.h"

namespace data {
enum class FeatureType : int;

constexpr size_t squadSize = 3;  // monsters that go along

// What coins raise for the whole squad, in the order of the tabs.
struct SquadStat {
  SquadUpgradeStatType type;  // as perks and the profile call it
  BaseStat stat;
  FeatureType feature;  // with which its tab opens
  const char *title, *icon;
};
extern const std::array<SquadStat, 3> squadStats;

// Or none, for what the squad does not raise.
inline const SquadStat* squadStatOf(BaseStat stat) {
  const auto found = std::ranges::find(squadStats, stat, &SquadStat::stat);
  return found == squadStats.end() ? nullptr : &*found;
}
inline const SquadStat* squadStatOf(SquadUpgradeStatType type) {
  const auto found = std::ranges::find(squadStats, type, &SquadStat::type);
  return found == squadStats.end() ? nullptr : &*found;
}
}  // namespace data
