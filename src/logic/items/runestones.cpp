#include "logic/items/runestones.h"

#include <algorithm>

#include "data/balance/config_meta.h"

namespace GameLogic {
// `Rank` counts the duplicates of the runestone that the player has got. Level 2 takes 2 duplicates, level 3
// takes 4 more, level 4 takes 6 more. So the present level has taken Level * (Level - 1) in all.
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
