#pragma once
#include "data/economy/missions.h"
#include "logic/missions/mission_set.h"

// Queries about missions and their progress.
namespace GameLogic {
class Player;
class Reward;
struct HeroStats;
struct Progress;

// Returns the present value of what the mission counts; 0 if nothing counts it. Missions about multikills
// count only those of exactly the required size: a requirement of 4 means four multikills of four defenders
// each.
double GetValue(const HeroStats&, const data::MissionsData&);
void SetValue(HeroStats&, const data::MissionsData&, double);  // for developers' commands
std::string GetFormattedMissionDescription(const data::MissionsData&, double requirement);

// Adds this row of the set as a mission that counts from now on. `requirement` is what it asked for when the
// player was given it, if that was less than the table says now; 0: not known.
MissionInstance& addMission(MissionSet&, const HeroStats&, const data::MissionSetsData::MissionRewardData&,
                            int number, int requirement = 0);
// Returns a set with all missions of a row, for a game without a server.
MissionSet createMissionSet(const HeroStats&, const data::MissionSetsData&);

struct GoalProgress {
  double done = 0, required = 0;
  float share = 0;  // done / required, at most 1
  bool isComplete() const { return share >= 1; }
};
GoalProgress computeProgress(double done, double required);

GoalProgress GetMissionProgress(const Progress&, const MissionInstance&);
// Adds the reward of a mission from an older version.
void FillReward(const Player&, const MissionInstance&, Reward&);
bool IsReadyToClaim(const Progress&, const MissionInstance&);
bool AllMissionsReadyToClaim(const Progress&);
bool AllMissionsClaimed(const MissionSet&);
// Whether a mission of this kind is not complete yet.
bool hasOpenMission(const Progress&, data::MissionKind);
int GetNumRewardableMissions(const Progress&);  // those whose reward can be claimed
// Returns null if no reward can be claimed.
const MissionInstance* GetFirstRewardableMissionInstance(const Progress&);
int GetNumActiveMissions(const MissionSet&);   // not claimed yet
int GetNumCompletedMissions(const Progress&);  // claimed, or ready to be claimed
int GetNumUninspectedMissions(const MissionSet&);
int64_t TimeLeft(const MissionSet&);  // in seconds; below 0 if the time is over
bool IsFirstMissionSet(const Progress&);
// Whether the missions stay though their time is over. They stay while a reward can be claimed. The first
// set, which shows no time, stays until all its rewards are claimed.
bool mustKeepMissionSet(const Progress&);
// Returns how many completed missions the big prize requires: 3 for the first one, 10 for each later one.
int GetNumCompletedMissionsRequiredForBigPrize(const Progress&);
// Whether missions are shown: from the second prestige on, or when their tutorials are done.
bool doUnlockMissions(const Progress&);

// The order of missions in the list: claimed ones come last; the others are sorted by progress, the most
// advanced first.
bool CompareByCompletion(const Progress&, const MissionInstance&, const MissionInstance&);
}  // namespace GameLogic
