#include "player/profile/energy.h"

#include <algorithm>
#include <cmath>

#include "engine/system/log.h"
#include "player/binder.h"
#include "player/commands/resources.h"
#include "player/profile/player.h"
#include "player/time/persistent_timer.h"

namespace GameLogic {
int64_t getSecondsUntilRefresh() {
  const PersistentTimer next{secondsPerEnergy, player().wallet.EnergyTimestamp};
  return static_cast<int64_t>(next.timeRemainingSeconds());
}

void RenewableResourceSystem::update() {
  if (Binder::GameState.Player && getSecondsUntilRefresh() == 0) CmdCollectRenewableResources();
}

double ResourcePriceTable::evaluate(double waitSeconds) const {
  const auto next = std::ranges::upper_bound(PricePoints, waitSeconds, {}, &PricePoint::TimeSeconds);
  if (next == PricePoints.begin()) {
    logError("PricePoint not found for value: " + std::to_string(waitSeconds));
    return 0;
  }
  const PricePoint& before = *std::prev(next);
  if (next == PricePoints.end())
    return before.TimeSeconds > 0 ? before.Cost / before.TimeSeconds * waitSeconds : before.Cost;
  return std::lerp(before.Cost, next->Cost,
                   (waitSeconds - before.TimeSeconds) / (next->TimeSeconds - before.TimeSeconds));
}
}  // namespace GameLogic
