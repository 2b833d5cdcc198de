#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/enums/characters.h"
#include "engine/fields/fields.h"

namespace GameLogic {
class SquadStats;

// Collects numbers about how the player plays, some of them for the statistics service. They are not saved.
class PlayerTrackingData {
 public:
  struct MonsterLevelEndState {
    double SecondsSpent = 0;
    int Deaths = 0;
  };
  struct SquadPerkStatUpgradeTrack {
    double CoinsSpentUpgrading = 0;
    // The stat's level after its first upgrade, or when the counts were last reset, and after its last one.
    int StartRank = 0, EndRank = 0;
  };
  // Numbers that are reset after each report about a district to the statistics service. Times are in seconds
  // of real time.
  struct Level {
    double TokensEarned = 0, DiamondsEarned = 0;
    double CoinsEarnedActive = 0, CoinsEarnedPassive = 0;
    int ItemsGained = 0;
    int KilledByMinions = 0, BossFightsLost = 0, FreeRevivesUsed = 0;
    int ActiveFloorCompletions = 0, PassiveFloorCompletions = 0;
    int PropsDestroyed = 0, BuildingsDestroyed = 0, EnemiesKilled = 0;
    int64_t FpsTotalFrames = 0;
    float FpsTotalSeconds = 0;
    // How long each monster has fought and how often it died, by its id.
    std::map<std::string, MonsterLevelEndState> MonstersUsed;
    std::map<data::BaseStat, SquadPerkStatUpgradeTrack> SquadStatUpgradeTracking;
  } level;
  int PerSessionShopOpenings = 0;         // counted since the profile was loaded. Only tests read this yet
  int PerSessionLeaderboardOpenings = 0;  // nothing uses this yet
  std::vector<int64_t> OpenVendorTimestamps;
  // The district, counted from 0, in which a boss last defeated the player.
  int LastFailedBossFightFloor = 0;
  // Defeats in a row by the boss of the district LastFailedBossFightFloor
  int LostToSameBossInARowCount = 0;

  void GameplayStart(const std::string& character, double now);
  void OnChangeMonster(const std::string& character, double now);
  void OnPlayerCharacterDied(const std::string& character) { ++level.MonstersUsed[character].Deaths; }
  void OnSquadStatUpped(data::BaseStat, int newRank, double coins);
  void RoomEnded(double now);
  // Resets each monster's fighting time and deaths. Call this when a boss fight begins. `now`: unscaled time.
  void ResetDeathCount(double now);
  void restartUpgradeTracking(const SquadStats&);  // call it after reporting the upgrades
  // Resets the counts in `level`. Call it after reporting them, with the player's squad stats.
  void clearPlayerProgressFields(const SquadStats&);
  double GameplayDuration(double now) const { return now - m_gameplayStart; }

 private:
  std::string m_activeCharacter;
  double m_gameplayStart = 0, m_activeSince = 0;
};

// Counts how often the player has been shown messages about other games, for each game. Nothing uses this
// yet.
class PersistentTrackingData {
 public:
  std::vector<FreeText> OneShotAnalyticsEvents;      // reports that must not be sent again
  std::map<FreeText, int> BestedLeaderboardUserIds;  // players whom this player has overtaken in a ranking

  void IncrementMessageCount(const std::string& promotedGameId) { ++m_messages[promotedGameId]; }
  int CalculateTotalMessageCount() const;
  // Returns how many adverts for each other game were shown: "first_5;second_2". `XP` means cross-promotion.
  std::string GetConcatenatedXPPerGameString() const;

 private:
  std::map<std::string, int> m_messages;
};
}  // namespace GameLogic
