#pragma once
#include "engine/scene/routine.h"
#include "logic/missions/achievements.h"
#include "logic/rewards/reward.h"

namespace GameLogic {
Routine<> CmdStartMissionSet();  // asks the server for new missions

// Takes the reward of a mission that is done, and gives back what it brought, to be shown. Nothing if the
// server refuses.
Routine<std::vector<Reward>> CmdEndMission(Ref<MissionInstance>);
void CmdInspectMission(MissionInstance&);

double CmdClaimAchievement(const AchievementTier&);  // gives back the gems
}  // namespace GameLogic
