#pragma once
#include <algorithm>
#include <array>

#include "data/enums/characters.h"

namespace data {
enum class FeatureType : int;

constexpr size_t squadSize = 3;  // number of monsters in a full squad

// A stat that coins raise for all monsters of the squad. squadStats lists them in the order of their tabs.
struct SquadStat {
  SquadUpgradeStatType type;  // stands for this stat in perks and in the profile
  BaseStat stat;
  FeatureType feature;  // the feature that unlocks the tab of this stat
  const char *title, *icon;
};
extern const std::array<SquadStat, 3> squadStats;

// Returns the entry of `squadStats` for this stat; null if there is none.
inline const SquadStat* squadStatOf(BaseStat stat) {
  const auto found = std::ranges::find(squadStats, stat, &SquadStat::stat);
  return found == squadStats.end() ? nullptr : &*found;
}
inline const SquadStat* squadStatOf(SquadUpgradeStatType type) {
  const auto found = std::ranges::find(squadStats, type, &SquadStat::type);
  return found == squadStats.end() ? nullptr : &*found;
}
}  // namespace data
