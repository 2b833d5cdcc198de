#pragma once
#include "logic/player/player.h"

// How far missions have come.
namespace GameLogic {
// What a kind of mission counts, as it stands now. 0 for kinds that nothing feeds.
double GetValue(const HeroStats&, data::MissionKind);

struct Advance {
  double done = 0;
  float share = 0;  // of what is required, at most 1
  bool isComplete() const { return share >= 1; }
};
Advance advance(double done, double required);

Advance GetMissionProgress(const Progress&, const MissionInstance&);
bool IsReadyToClaim(const Progress&, const MissionInstance&);
bool AllMissionsClaimed(const MissionSet&);
int GetNumRewardableMissions(const Progress&);  // that wait to be claimed
// In which order they are listed: those that are claimed last, then who is farthest.
bool CompareByCompletion(const Progress&, const MissionInstance&, const MissionInstance&);

}  // namespace GameLogic
