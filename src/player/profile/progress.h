#pragma once
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "data/enums/characters.h"
#include "player/missions/mission_set.h"
#include "player/profile/part.h"

namespace data {
enum class ItemType : int;
enum class SkillType : int;
}  // namespace data

namespace GameLogic {
struct HeroStats;

// How far the player has come.
struct Progress {
  Progress();
  Progress(const Progress&);
  ~Progress();

  int Rank = 1;
  int PrestigeLevel = 0;  // how often the player has done a prestige

  // ---- Progress since the last prestige, and the kills since the profile was loaded
  int LastCompletedDistrict = -1;
  int MinionsKilledSinceLastRoomCompletion = 0;
  int MinionsKilledSinceBoot = 0;  // counted since the profile was loaded, not since the last prestige
  bool LastBossEncounterFailed = false;
  int CompletedZQTMissions = 0;
  // The milestones that the player has reached. They decide how many tokens a prestige pays.
  int DistrictMilestoneLevel = 0, MissionMilestoneLevel = 0;

  // ---- Statistics, special runs and hunts
  Part<HeroStats> CumulativeHeroStats;     // what the player has done since his first start of the game
  Part<HeroStats> NonCumulativeHeroStats;  // what the player has done since the last prestige

  // The boss train takes the player from boss to boss, past other districts. Each boss uses up a charge.
  struct BossTrainData {
    bool Active = false;
    int ActivationFloor = 0, ChargesRemaining = 0, ChargesTotal = 0;
    int PendingJumpToFloorWithBoss = 0, NumBossFloorsCompleted = 0;
    FIELDS(Active, ActivationFloor, ChargesRemaining, ChargesTotal, PendingJumpToFloorWithBoss,
           NumBossFloorsCompleted)
  };
  BossTrainData BossTrain;
  // Whether the next run of the story begins with a super frenzy. Nothing sets this yet.
  bool PendingPostRetirementBoost = false;
  // Despite its name: the `targetFloor` for CmdStartSuperFrenzy() after a prestige. Nothing sets this value
  // yet.
  int LastStartingFloor = 1;
  // The district that the player left when he last joined a hunt; -1: not known. Some rewards in hunts depend
  // on it.
  int DistrictInCity = -1;
  // The active monster's coin factor when the player last joined a hunt; 0: not known. Some rewards in hunts
  // use it.
  double CoinBonusInCity = 0;

  // ---- Skills and ranks. `Pending` in a name: the player has not been shown this news yet
  std::vector<data::SkillType> UnlockedSkills, PendingSkillUnlocks;
  // The rank of each skill. A skill that is missing here has rank 1.
  std::map<data::SkillType, int> SkillRanks;
  std::vector<FreeText> PendingRankUpRunestoneUnlocks;
  int NumPendingRankUpCeremonies = 0;

  // ---- Dungeons, and saving progress
  // The player's progress on two older maps of the campaign. No button opens these maps any more.
  struct DungeonMapData {
    // The index of the last point on the map whose unlocking the player has seen.
    int LastVisualizedMapNodeUnlockingIndex = -1;
    std::vector<FreeText> ClaimedRewardIds, PendingDungeonCompletionRewards;
    FIELDS(LastVisualizedMapNodeUnlockingIndex, ClaimedRewardIds, PendingDungeonCompletionRewards)
  };
  DungeonMapData DungeonMap;
  std::vector<FreeText> DungeonExplored;  // ids of the dungeons that the player has explored
  // The members that profileExtrasOf() saves. Others have fields in the server's records, or are not saved.
  FIELDS(BossTrain, DungeonMap, DungeonExplored, PendingPostRetirementBoost, LastStartingFloor,
         DistrictInCity, CoinBonusInCity, UnlockedSkills, PendingSkillUnlocks, SkillRanks,
         PendingRankUpRunestoneUnlocks, NumPendingRankUpCeremonies)
  void sanitise();

  // ---- Items, lessons and missions
  // The types of the last items that dropped, the newest at the end. Only tests fill this list yet.
  std::vector<data::ItemType> ItemTypeRollHistory;
  std::vector<std::string> CompletedTutorials;
  std::string RunningTutorial;
  std::optional<MissionSet> CurrentMissionSet;
  double MissionSetDuration = 0;  // how long each set of missions lasts, in seconds

  // ---- Queries about the player's progress, and changes of it
  int getCurrentFloor() const { return LastCompletedDistrict + 1; }
  bool hasCompletedTutorial(std::string_view id) const;
  bool hasCompletedAllTutorialsInCategory(std::span<const std::string_view> ids) const;
  bool hasRetired() const { return PrestigeLevel > 0; }
  int getHighestFloorReached() const;
  bool hasExploredDungeon(const std::string& dungeonId) const;
  bool hasUnlockedSkill(data::SkillType) const;  // always true for NONE
  // Whether the player has ever defeated a character of this type. Always true for UNSPECIFIED.
  bool hasEncounteredCharacterType(data::CharacterType) const;
  // Raises HighestFloor to this district if it is lower. `district` is counted from 0, HighestFloor from 1.
  void recordReachedDistrict(int district);
  void countKilledMinion() {
    ++MinionsKilledSinceLastRoomCompletion;
    ++MinionsKilledSinceBoot;
  }
};
}  // namespace GameLogic
