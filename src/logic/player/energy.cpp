#include "logic/player/energy.h"

#include <algorithm>

#include "logic/binder.h"
#include "logic/commands/resources.h"
#include "logic/player/player.h"
#include "logic/time/server_time.h"

namespace GameLogic {
int64_t getSecondsUntilRefresh() {
  const int64_t credited = Binder::GameState.Player->wallet.EnergyTimestamp;
  return std::max<int64_t>(0, credited + secondsPerEnergy - serverTime());
}

void EnergySystem::update() {
  if (Binder::GameState.Player && getSecondsUntilRefresh() == 0) CmdCollectEnergy();
}
}  // namespace GameLogic
