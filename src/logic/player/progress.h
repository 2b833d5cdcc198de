#pragma once
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "logic/missions/mission_set.h"
#include "logic/player/hero_stats.h"

namespace data {
enum class ItemType : int;
enum class SkillType : int;
}  // namespace data

namespace GameLogic {
// How far the player has come.
struct Progress {
  int Rank = 1;
  int PrestigeLevel = 0;  // how often he began again

  // ---- since the last prestige
  int LastCompletedDistrict = -1;
  int MinionsKilledSinceLastRoomCompletion = 0;
  int MinionsKilledSinceBoot = 0;  // not saved
  bool LastBossEncounterFailed = false;
  int CompletedMissions = 0;
  int DistrictMilestoneLevel = 0, MissionMilestoneLevel = 0;  // rows of the tables by which prestige pays

  HeroStats CumulativeHeroStats;     // of the whole life
  HeroStats NonCumulativeHeroStats;  // since the last prestige

  // Leads from boss to boss, as often as it has charges.
  struct BossTrainData {
    bool Active = false;
    int ActivationFloor = 0, ChargesRemaining = 0, ChargesTotal = 0;
    int PendingJumpToFloorWithBoss = 0, NumBossFloorsCompleted = 0;
    FIELDS(Active, ActivationFloor, ChargesRemaining, ChargesTotal, PendingJumpToFloorWithBoss,
           NumBossFloorsCompleted)
  };
  BossTrainData BossTrain;
  bool PendingPostRetirementBoost = false;  // the run after a prestige begins with a super frenzy
  int LastStartingFloor = 0;                // where that one leads
  int DistrictInCity = -1;                  // while the player hunts: where he goes on at home
  double CoinBonusInCity = 0;               // and so many times the coins his monster brings there

  // ---- what ranks have opened, and what of it the player has not been shown yet
  std::vector<data::SkillType> UnlockedSkills, PendingSkillUnlocks;
  std::map<data::SkillType, int> SkillRanks;  // bought with dust; the others have the first
  std::vector<FreeText> PendingRankUpRunestoneUnlocks;
  int NumPendingRankUpCeremonies = 0;

  // On the maps of dungeons, to which no door leads
  struct DungeonMapData {
    int LastVisualizedMapNodeUnlockingIndex = 0;  // the last present that he was shown
    std::vector<FreeText> ClaimedRewardIds, PendingDungeonCompletionRewards;
    FIELDS(LastVisualizedMapNodeUnlockingIndex, ClaimedRewardIds, PendingDungeonCompletionRewards)
  };
  DungeonMapData DungeonMap;
  std::vector<FreeText> DungeonExplored;  // by their ids
  FIELDS(BossTrain, DungeonMap, DungeonExplored, PendingPostRetirementBoost, LastStartingFloor,
         DistrictInCity, CoinBonusInCity, UnlockedSkills, PendingSkillUnlocks, SkillRanks,
         PendingRankUpRunestoneUnlocks,
         NumPendingRankUpCeremonies)  // saved; the server has places for the rest
  void sanitise();

  std::vector<data::ItemType> ItemTypeRollHistory;  // what kinds of items have dropped, the last one last
  std::vector<std::string> CompletedTutorials;
  std::string RunningTutorial;
  std::optional<MissionSet> CurrentMissionSet;
  double MissionSetDuration = 0;  // seconds

  int getCurrentFloor() const { return LastCompletedDistrict + 1; }
  bool hasCompletedTutorial(std::string_view id) const;
  bool hasCompletedAllTutorials(std::span<const std::string_view> ids) const;
  bool hasRetired() const { return PrestigeLevel > 0; }
  int getHighestFloorReached() const { return CumulativeHeroStats.HighestFloor; }
  bool hasExplored(const std::string& dungeonId) const;
  bool hasUnlockedSkill(data::SkillType) const;                 // NONE is always there
  bool hasEncounteredCharacterType(data::CharacterType) const;  // UNSPECIFIED: everybody has
  void reach(int district);  // counts as his best, for life and since the last prestige
  void countKilledMinion() { ++MinionsKilledSinceLastRoomCompletion, ++MinionsKilledSinceBoot; }
};
}  // namespace GameLogic
