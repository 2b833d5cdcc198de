#include "logic/items/runestones.h"

#include <algorithm>

#include "data/balance/config_meta.h"

namespace GameLogic {
// Subtracts from `Rank` the duplicates that the levels so far have cost: 2 for level 2, 4 more for level 3,
// and so on.
int RunestoneInstance::getCompletedRankUpsForNextEvolve() const {
  return std::max(0, Rank - Level * (Level - 1));
}
float RunestoneInstance::getNormalizedProgressToNextEvolve() const {
  if (isAtMaxLevel()) return 1;
  return std::min(1.f, float(getCompletedRankUpsForNextEvolve()) / float(getRequiredRankUpsForNextEvolve()));
}
bool RunestoneInstance::isAtMaxLevel() const { return Level >= App::ConfigMeta::RUNESTONE_MAX_LEVEL; }
bool RunestoneInstance::canEvolve() const {
  return Unlocked && !isAtMaxLevel() &&
         getCompletedRankUpsForNextEvolve() >= getRequiredRankUpsForNextEvolve();
}
}  // namespace GameLogic
