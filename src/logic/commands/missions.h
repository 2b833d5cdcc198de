#pragma once
#include "engine/scene/routine.h"
#include "logic/missions/achievements.h"
#include "logic/rewards/reward.h"

namespace GameLogic {
Routine<> CmdStartMissionSet();  // asks the server for new missions

// The player gets the reward of a mission that is done, and what it brought is given back to be shown.
// Nothing if the server refuses.
Routine<std::vector<Reward>> CmdEndMission(Ref<MissionInstance>);
void CmdInspectMission(MissionInstance&);

// Pays a tier that is reached and not claimed yet, and gives back the gems: 0 for any other.
double CmdClaimAchievement(const AchievementTier&);
void CmdMarkAchievementAsNotified(const AchievementTier&);

void CmdCompleteTutorial(const std::string& tutorialId);  // once
}  // namespace GameLogic
