#pragma once
#include "data/economy/missions.h"
#include "player/missions/mission_set.h"

// Functions for missions and their progress. The game does not use all of these functions yet.
namespace GameLogic {
class Player;
class Reward;
struct HeroStats;
struct Progress;

// Returns the number in HeroStats that the mission measures, such as BossesKilled; 0 if the mission measures
// none.
double GetValue(const HeroStats&, const data::MissionsData&);
// Changes the count that the mission measures. Only for developers' commands.
void SetValue(HeroStats&, const data::MissionsData&, double);
std::string GetFormattedMissionDescription(const data::MissionsData&, double requirement);

// Adds a mission from the table, with `number` as its MissionIdentifier.
MissionInstance& addMission(MissionSet&, const HeroStats& statsAtStart,
                            const data::MissionSetsData::MissionRewardData&, int number);
// Returns a set with all missions of a table row. Only tests use it: the server chooses the missions.
MissionSet createMissionSet(const HeroStats& statsAtStart, const data::MissionSetsData&);

struct GoalProgress {
  double done = 0, required = 0;
  // done / required, from 0 to 1. Always 1 for a mission whose reward is claimed.
  float share = 0;
  bool isComplete() const { return share >= 1; }
};
GoalProgress computeProgress(double done, double required);

GoalProgress GetMissionProgress(const Progress&, const MissionInstance&);
// Adds the reward of a mission from an older version of the game to the given Reward. Only tests use this.
void FillReward(const Player&, const MissionInstance&, Reward&);
bool IsReadyToClaim(const Progress&, const MissionInstance&);
bool AllMissionsReadyToClaim(const Progress&);
bool AllMissionsClaimed(const MissionSet&);
// Returns how many missions are done and have a reward that the player can claim now.
int GetNumRewardableMissions(const Progress&);
// Returns the first mission whose reward the player can claim now; null if there is none. Nothing uses this
// yet.
const MissionInstance* GetFirstRewardableMissionInstance(const Progress&);
// Returns how many missions are not done yet, or have a reward that the player has not claimed. Nothing uses
// this yet.
int GetNumActiveMissions(const MissionSet&);
// Returns how many missions are done, whether their reward is claimed or not.
int GetNumCompletedMissions(const Progress&);
int GetNumUninspectedMissions(const MissionSet&);
int64_t TimeLeft(const MissionSet&);      // seconds until the missions expire; 0 or less: they have expired
bool IsFirstMissionSet(const Progress&);  // whether the player has not completed a set of missions yet
// Returns how many completed missions the next big prize requires. Nothing uses this yet.
int GetNumCompletedMissionsRequiredForBigPrize(const Progress&);
// Whether the player can get missions: after the lessons about them, or after his second prestige.
bool doUnlockMissions(const Progress&);

// Whether the first mission comes before the second in the list: the most advanced first, claimed ones last.
bool CompareByCompletion(const Progress&, const MissionInstance&, const MissionInstance&);
}  // namespace GameLogic
