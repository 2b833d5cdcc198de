#pragma once
#include "engine/scene/routine.h"
#include "logic/missions/achievements.h"
#include "logic/rewards/reward.h"

namespace GameLogic {
// Asks the server for new missions, which replace the old ones. The old ones stay if the request fails, or
// while mustKeepMissionSet() returns true.
Routine<> CmdStartMissionSet();

// Claims the reward of a completed mission, and returns what to show the player. The list is empty if the
// claim fails.
Routine<std::vector<Reward>> CmdEndMission(Ref<MissionInstance>);
void CmdInspectMission(MissionInstance&);

// Claims an achievement tier, and returns the gems that it brings; 0 if the tier is not reached yet or
// claimed already.
double CmdClaimAchievement(const AchievementTier&);
void CmdMarkAchievementAsNotified(const AchievementTier&);

// Marks a lesson as completed, unless it is already. Only tests use this yet.
void CmdCompleteTutorial(const std::string& tutorialId);
}  // namespace GameLogic
