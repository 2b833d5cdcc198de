#pragma once
#include "data/economy/missions.h"
#include "logic/missions/mission_set.h"

// How far missions have come.
namespace GameLogic {
class Player;
class Reward;
struct HeroStats;
struct Progress;

// What a mission counts, as it stands now. 0 for kinds that nothing feeds. One that asks for multikills
// counts those of just its size: 4 times 4 at one blow.
double GetValue(const HeroStats&, const data::MissionsData&);
void SetValue(HeroStats&, const data::MissionsData&, double);  // for developers
std::string GetFormattedMissionDescription(const data::MissionsData&, double requirement);

// A mission of the set's row, which counts from now on. Some have asked for less when they came.
MissionInstance& addMission(MissionSet&, const HeroStats&, const data::MissionSetsData::MissionRewardData&,
                            int number, int requirement = 0);
// All of a row, for who plays without a server.
MissionSet createMissionSet(const HeroStats&, const data::MissionSetsData&);

struct GoalProgress {
  double done = 0, required = 0;
  float share = 0;  // of what is required, at most 1
  bool isComplete() const { return share >= 1; }
};
GoalProgress advance(double done, double required);

GoalProgress GetMissionProgress(const Progress&, const MissionInstance&);
void FillReward(const Player&, const MissionInstance&, Reward&);  // of an older mission
bool IsReadyToClaim(const Progress&, const MissionInstance&);
bool AllMissionsReadyToClaim(const Progress&);
bool AllMissionsClaimed(const MissionSet&);
bool hasOpenMission(const Progress&, data::MissionKind);                    // and there is more of it to do
int GetNumRewardableMissions(const Progress&);                              // that wait to be claimed
const MissionInstance* GetFirstRewardableMissionInstance(const Progress&);  // or none
int GetNumActiveMissions(const MissionSet&);                                // not claimed yet
int GetNumCompletedMissions(const Progress&);                               // claimed, or to be claimed
int GetNumUninspectedMissions(const MissionSet&);
int64_t TimeLeft(const MissionSet&);  // in seconds; less than 0 when it has run out
bool IsFirstMissionSet(const Progress&);
// However old they are: until what is done has been collected, and the first ones, which show no clock, until
// all of them have.
bool isMissionSetKept(const Progress&);
int GetNumCompletedMissionsRequiredForBigPrize(const Progress&);  // fewer for the first one
// Missions are shown from the second prestige on, or when their tutorials are done.
bool doUnlockMissions(const Progress&);

// In which order they are listed: those that are claimed last, then who is farthest.
bool CompareByCompletion(const Progress&, const MissionInstance&, const MissionInstance&);
}  // namespace GameLogic
