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
  if (Binder::GameState.Player && getSecondsUntilRefresh() == 0) CmdAddRegrownEnergy();
}

double ResourcePriceTable::evaluate(double timeSeconds) const {
  const auto next = std::ranges::upper_bound(PricePoints, timeSeconds, {}, &PricePoint::TimeSeconds);
  if (next == PricePoints.begin()) {
    logError("PricePoint not found for value: " + std::to_string(timeSeconds));
    return 0;
  }
  const PricePoint& before = *std::prev(next);
  if (next == PricePoints.end())
    return before.TimeSeconds > 0 ? before.Cost / before.TimeSeconds * timeSeconds : before.Cost;
  return std::lerp(before.Cost, next->Cost,
                   (timeSeconds - before.TimeSeconds) / (next->TimeSeconds - before.TimeSeconds));
}
}  // namespace GameLogic
