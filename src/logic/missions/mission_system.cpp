#include "logic/missions/mission_system.h"

#include "logic/binder.h"
#include "logic/commands/missions.h"
#include "logic/player/player.h"
#include "logic/time/server_time.h"

namespace GameLogic {
void MissionSystem::update() {
  constexpr double secondsBetweenTries = 30;
  const auto player = Binder::GameState.Player;
  if (!player || !Binder::OnlineServiceManager || Waits.on() || m_asking.running() ||
      clock().unscaledTime < m_nextTry)
    return;
  const auto& set = player->progress.CurrentMissionSet;
  if (set && set->EndTime > static_cast<double>(serverTime())) return;
  m_nextTry = clock().unscaledTime + secondsBetweenTries;
  start(m_asking, CmdStartMissionSet());
}
}  // namespace GameLogic
