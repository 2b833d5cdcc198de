#pragma once
#include "engine/scene/routine.h"
#include "player/missions/achievements.h"
#include "player/rewards/reward.h"

namespace GameLogic {
// Asks the server for new missions. The old ones stay if that fails.
Routine<> CmdStartMissionSet();

// Claims the reward of a completed mission, and returns what to show the player; nothing if that fails.
Routine<std::vector<Reward>> CmdEndMission(Ref<MissionInstance>);
void CmdInspectMission(MissionInstance&);

// Claims an achievement tier, and returns the gems that it brings; 0 if the tier cannot be claimed.
double CmdClaimAchievement(const AchievementTier&);
void CmdMarkAchievementAsNotified(const AchievementTier&);

// Marks a lesson as completed, unless it is already. Only tests use this yet.
void CmdCompleteTutorial(const std::string& tutorialId);
}  // namespace GameLogic
