#include "player/profile/tracking.h"

#include <utility>

#include "player/profile/squad.h"

namespace GameLogic {
void PlayerTrackingData::GameplayStart(const std::string& character, double now) {
  m_gameplayStart = m_activeSince = now;
  m_activeCharacter = character;
}

void PlayerTrackingData::OnChangeMonster(const std::string& character, double now) {
  RoomEnded(now);
  m_activeCharacter = character;
}

// Adds the time since m_activeSince to the active monster's `SecondsSpent`.
void PlayerTrackingData::RoomEnded(double now) {
  const double since = std::exchange(m_activeSince, now);
  if (!m_activeCharacter.empty()) level.MonstersUsed[m_activeCharacter].SecondsSpent += now - since;
}

void PlayerTrackingData::ResetDeathCount(double now) {
  m_activeSince = now;
  level.MonstersUsed.clear();
}

void PlayerTrackingData::OnSquadStatUpped(data::BaseStat stat, int newRank, double coins) {
  auto& upgrades =
      level.SquadStatUpgradeTracking.try_emplace(stat, SquadPerkStatUpgradeTrack{.StartRank = newRank})
          .first->second;
  upgrades.EndRank = newRank;
  upgrades.CoinsSpentUpgrading += coins;
}

void PlayerTrackingData::restartUpgradeTracking(const SquadStats& now) {
  for (auto& [stat, track] : level.SquadStatUpgradeTracking) track = {.StartRank = now.GetStatLevel(stat)};
}

void PlayerTrackingData::clearPlayerProgressFields(const SquadStats& now) {
  restartUpgradeTracking(now);
  level = {.SquadStatUpgradeTracking = std::move(level.SquadStatUpgradeTracking)};
}

int PersistentTrackingData::CalculateTotalMessageCount() const {
  int total = 0;
  for (auto& [game, count] : m_messages) total += count;
  return total;
}
std::string PersistentTrackingData::GetConcatenatedXPPerGameString() const {
  std::string all;
  for (auto& [game, count] : m_messages) all += (all.empty() ? "" : ";") + game + "_" + std::to_string(count);
  return all;
}
}  // namespace GameLogic
