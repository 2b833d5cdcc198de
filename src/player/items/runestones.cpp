#include "player/items/runestones.h"

#include <algorithm>

#include "data/balance/config_meta.h"

namespace GameLogic {
int RunestoneInstance::getCompletedRankUpsForNextEvolve() const {
  // `Rank` counts the runestone's duplicates so far. Reaching `Level` has taken Level * (Level - 1) of them.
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
