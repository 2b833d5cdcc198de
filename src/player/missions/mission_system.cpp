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
  on(playerEvents().ReturnedToApp, &MissionSystem::replaceExpiredMissions);
  on(playerEvents().MissionEnded, &MissionSystem::onMissionEnded);
}

// Sets the progress of the player's missions to 0 when missions are unlocked. Otherwise they could already be
// done.
void MissionSystem::resetProgressWhenMissionsUnlock(data::FeatureType unlocked) {
  if (unlocked != data::FeatureType::Missions) return;
  Progress& progress = player().progress;
  if (!progress.CurrentMissionSet) return;
  for (auto& mission : progress.CurrentMissionSet->Instances)
    if (!mission.RewardClaimed)
      mission.StartValue = GetValue(*progress.CumulativeHeroStats, *mission.Mission);
}

void MissionSystem::onGameStateInitialized() {
  // Subscribe only now: at the start, this event is also raised for features that the player already had.
  on(playerEvents().FeatureUnlocked, &MissionSystem::resetProgressWhenMissionsUnlock);
  replaceExpiredMissions();
}

// Tries to replace missions whose time is over, so that a player who comes back on another day does not see
// them first.
void MissionSystem::replaceExpiredMissions() {
  const auto& set = player().progress.CurrentMissionSet;
  if (set && TimeLeft(*set) <= 0) Refresh();
}

// Replaces expired missions once the player closes their list. His next actions then count for new ones.
Routine<> MissionSystem::replaceExpiredMissionsOnceHidden() {
  co_await until([this] { return !MissionsAreShown.on(); });
  replaceExpiredMissions();
}

int64_t MissionSystem::GetRefreshTimeStamp() const {
  const auto player = Binder::GameState.Player;
  return player && player->progress.CurrentMissionSet
             ? static_cast<int64_t>(player->progress.CurrentMissionSet->EndTime)
             : 0;
}

bool MissionSystem::Refresh() {
  if (!Binder::GameState.Player || MissionsAreShown.on() || m_asking.running()) return false;
  if (mustKeepMissionSet(player().progress)) return false;
  start(m_asking, CmdStartMissionSet());
  return true;
}
}  // namespace GameLogic
