#include "logic/player/energy.h"

#include <algorithm>
#include <cmath>

#include "engine/system/log.h"
#include "logic/binder.h"
#include "logic/commands/resources.h"
#include "logic/player/player.h"
#include "logic/time/persistent_timer.h"

namespace GameLogic {
int64_t getSecondsUntilRefresh() {
  const PersistentTimer next{secondsPerEnergy, player().wallet.EnergyTimestamp};
  return static_cast<int64_t>(next.timeRemainingSeconds());
}

void EnergySystem::update() {
  if (Binder::GameState.Player && getSecondsUntilRefresh() == 0) CmdCollectEnergy();
}

double priceOfTime(std::span<const PricePoint> points, double timeSeconds) {
  const auto next = std::ranges::upper_bound(points, timeSeconds, {}, &PricePoint::TimeSeconds);
  if (next == points.begin()) {
    logError("there is no price for " + std::to_string(timeSeconds) + " seconds");
    return 0;
  }
  const PricePoint& before = *std::prev(next);
  if (next == points.end()) return before.Cost / before.TimeSeconds * timeSeconds;
  return std::lerp(before.Cost, next->Cost,
                   (timeSeconds - before.TimeSeconds) / (next->TimeSeconds - before.TimeSeconds));
}
}  // namespace GameLogic
