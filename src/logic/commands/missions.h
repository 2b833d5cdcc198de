#pragma once
#include "engine/scene/routine.h"
#include "logic/missions/achievements.h"
#include "logic/rewards/reward.h"

namespace GameLogic {
// Replaces the missions by new ones from the server, if that is possible.
Routine<> CmdStartMissionSet();

// Claims a completed mission, and returns the rewards to show the player.
Routine<std::vector<Reward>> CmdEndMission(Ref<MissionInstance>);
void CmdInspectMission(MissionInstance&);

// Claims an achievement tier, and returns how many gems it has brought.
double CmdClaimAchievement(const AchievementTier&);
void CmdMarkAchievementAsNotified(const AchievementTier&);

// Marks a lesson as completed, unless it is already. Only tests use this yet.
void CmdCompleteTutorial(const std::string& tutorialId);
}  // namespace GameLogic
