#pragma once
#include <string>

#include "logic/missions/missions.h"

// Achievements have three tiers, which are claimed one after the other.
namespace GameLogic {
struct AchievementTier {
  std::string id;  // empty: none
  int tier = 0;
};

int getCurrentTier(const Progress&, std::string_view achievementId);  // the next to claim; the last stays
bool isAtMaxTier(const Progress&, std::string_view achievementId);
bool isClaimed(const Progress&, std::string_view achievementId, int tier);
bool isNotified(const Progress&, std::string_view achievementId, int tier);  // the player was told
GoalProgress achievementProgress(const Progress&, std::string_view achievementId, int tier);
bool canComplete(const Progress&, std::string_view achievementId, int tier);
int getNumberOfCompletableAchievements(const Progress&);  // tiers that wait to be claimed
AchievementTier getFirstCompletableAchievement(const Progress&);
AchievementTier getFirstCompletableNonNotifiedAchievement(const Progress&);
int numAchievementsCompleted(const Progress&);  // tiers
float normalizedAllAchievementCompletion(const Progress&);
}  // namespace GameLogic
