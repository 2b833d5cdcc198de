#pragma once
#include "data/economy/missions.h"
#include "logic/missions/mission_set.h"

// Functions for missions. The game does not use all of them yet.
namespace GameLogic {
class Player;
class Reward;
struct HeroStats;
struct Progress;

// Returns the current value of the count that the mission measures; 0 if it has none.
double GetValue(const HeroStats&, const data::MissionsData&);
// Changes the count that the mission measures. Only for developers' commands.
void SetValue(HeroStats&, const data::MissionsData&, double);
std::string GetFormattedMissionDescription(const data::MissionsData&, double requirement);

// Adds a mission from the table. A `requirement` above 0 can make it easier, but never harder.
MissionInstance& addMission(MissionSet&, const HeroStats&, const data::MissionSetsData::MissionRewardData&,
                            int number, int requirement = 0);
// Returns a set with all missions of a table row. Only tests use it.
MissionSet createMissionSet(const HeroStats&, const data::MissionSetsData&);

struct GoalProgress {
  double done = 0, required = 0;
  // done / required, from 0 to 1. Always 1 for a mission whose reward is claimed.
  float share = 0;
  bool isComplete() const { return share >= 1; }
};
GoalProgress computeProgress(double done, double required);

GoalProgress GetMissionProgress(const Progress&, const MissionInstance&);
// Adds the reward that missions from older versions of the game have. Only tests use it.
void FillReward(const Player&, const MissionInstance&, Reward&);
bool IsReadyToClaim(const Progress&, const MissionInstance&);
bool AllMissionsReadyToClaim(const Progress&);
bool AllMissionsClaimed(const MissionSet&);
// Whether the player has a mission of this kind that he has not completed yet.
bool hasOpenMission(const Progress&, data::MissionKind);
// Returns how many missions are done and have a reward that the player can claim now.
int GetNumRewardableMissions(const Progress&);
// Returns a mission whose reward the player can claim; null if there is none.
const MissionInstance* GetFirstRewardableMissionInstance(const Progress&);
// Returns how many missions have an unclaimed reward, also those that are not done yet.
int GetNumActiveMissions(const MissionSet&);
// Returns how many missions are done, also those whose reward is claimed.
int GetNumCompletedMissions(const Progress&);
int GetNumUninspectedMissions(const MissionSet&);
int64_t TimeLeft(const MissionSet&);  // seconds until the missions expire; 0 or less: they have expired
bool IsFirstMissionSet(const Progress&);
// Whether expired missions must stay, because the player can still get their rewards.
bool mustKeepMissionSet(const Progress&);
int GetNumCompletedMissionsRequiredForBigPrize(const Progress&);  // nothing uses it yet
// Whether the player has got far enough for missions.
bool doUnlockMissions(const Progress&);

// Sorts the most advanced missions first, and claimed ones last.
bool CompareByCompletion(const Progress&, const MissionInstance&, const MissionInstance&);
}  // namespace GameLogic
