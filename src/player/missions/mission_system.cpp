#include "player/missions/mission_system.h"

#include "player/binder.h"
#include "player/commands/missions.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/missions/missions.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"

namespace GameLogic {
void MissionSystem::enabled() {
  on(gameplayEvents().GameStateInitialized, &MissionSystem::onGameStateInitialized);
}

// Requests missions if the player has none, or if their time is over. If it ends while the game runs,
// OnlineServiceRefreshController calls Refresh().
void MissionSystem::onGameStateInitialized() {
  const auto& set = player().progress.CurrentMissionSet;
  if (!set || TimeLeft(*set) <= 0) Refresh();
}

int64_t MissionSystem::GetRefreshTimeStamp() const {
  const auto player = Binder::GameState.Player;
  return player && player->progress.CurrentMissionSet
             ? static_cast<int64_t>(player->progress.CurrentMissionSet->EndTime)
             : 0;
}

bool MissionSystem::Refresh() {
  if (!Binder::GameState.Player || MissionsAreShown.on() || m_asking.running()) return false;
  start(m_asking, CmdStartMissionSet());
  return true;
}
}  // namespace GameLogic
