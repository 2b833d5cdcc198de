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
  int PrestigeLevel = 0;  // number of prestiges

  // ---- Since the last prestige
  int LastCompletedDistrict = -1;
  int MinionsKilledSinceLastRoomCompletion = 0;
  int MinionsKilledSinceBoot = 0;  // since the program started; not saved
  bool LastBossEncounterFailed = false;
  int CompletedMissions = 0;
  // Rows that the player has reached in the two tables that say what a prestige pays.
  int DistrictMilestoneLevel = 0, MissionMilestoneLevel = 0;

  HeroStats CumulativeHeroStats;     // for the player's whole life
  HeroStats NonCumulativeHeroStats;  // since the last prestige

  // The boss train takes the player from one boss to the next and leaves out the districts between them. Each
  // defeated boss uses up a charge.
  struct BossTrainData {
    bool Active = false;
    int ActivationFloor = 0, ChargesRemaining = 0, ChargesTotal = 0;
    int PendingJumpToFloorWithBoss = 0, NumBossFloorsCompleted = 0;
    FIELDS(Active, ActivationFloor, ChargesRemaining, ChargesTotal, PendingJumpToFloorWithBoss,
           NumBossFloorsCompleted)
  };
  BossTrainData BossTrain;
  bool PendingPostRetirementBoost = false;  // after a prestige: the next run begins with a super frenzy
  int LastStartingFloor = 0;                // the district to which that super frenzy leads
  // The story's current district, for rewards that belong to the story but are won in a hunt; -1: not known.
  int DistrictInCity = -1;
  // The factor by which the active monster raises coins in the story. In a hunt it holds for coins that
  // belong to the story; 0: not known.
  double CoinBonusInCity = 0;

  // ---- What ranks have unlocked, and what of it the player has not been shown yet
  std::vector<data::SkillType> UnlockedSkills, PendingSkillUnlocks;
  std::map<data::SkillType, int> SkillRanks;  // bought with dust; a skill that is missing here has rank 1
  std::vector<FreeText> PendingRankUpRunestoneUnlocks;
  int NumPendingRankUpCeremonies = 0;

  // Progress on the maps of dungeons. No button opens these maps yet.
  struct DungeonMapData {
    int LastVisualizedMapNodeUnlockingIndex = 0;  // the node that was unlocked last with an animation
    std::vector<FreeText> ClaimedRewardIds, PendingDungeonCompletionRewards;
    FIELDS(LastVisualizedMapNodeUnlockingIndex, ClaimedRewardIds, PendingDungeonCompletionRewards)
  };
  DungeonMapData DungeonMap;
  std::vector<FreeText> DungeonExplored;  // ids of the dungeons
  // Saved by possessionsOf(). The server's records have fields of their own for the other members.
  FIELDS(BossTrain, DungeonMap, DungeonExplored, PendingPostRetirementBoost, LastStartingFloor,
         DistrictInCity, CoinBonusInCity, UnlockedSkills, PendingSkillUnlocks, SkillRanks,
         PendingRankUpRunestoneUnlocks, NumPendingRankUpCeremonies)
  void sanitise();

  // The types of the items that dropped last, the newest at the end.
  std::vector<data::ItemType> ItemTypeRollHistory;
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
  bool hasUnlockedSkill(data::SkillType) const;                 // always true for NONE
  bool hasEncounteredCharacterType(data::CharacterType) const;  // always true for UNSPECIFIED
  void reach(int district);  // raises HighestFloor, for life and since the last prestige
  void countKilledMinion() { ++MinionsKilledSinceLastRoomCompletion, ++MinionsKilledSinceBoot; }
};
}  // namespace GameLogic
