#include "logic/player/energy.h"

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
}  // namespace GameLogic
