#pragma once
#include <string>

#include "logic/missions/missions.h"

// Queries about achievements. Each has three tiers, which are claimed one after the other.
namespace GameLogic {
struct AchievementTier {
  std::string id;  // empty: no achievement
  int tier = 0;
};

// Returns the next tier to claim, or the last tier if all are claimed.
int getCurrentTier(const Progress&, std::string_view achievementId);
bool isAtMaxTier(const Progress&, std::string_view achievementId);
bool isClaimed(const Progress&, std::string_view achievementId, int tier);
// Whether the player has been notified that he can claim this tier.
bool isNotified(const Progress&, std::string_view achievementId, int tier);
GoalProgress achievementProgress(const Progress&, std::string_view achievementId, int tier);
bool canComplete(const Progress&, std::string_view achievementId, int tier);
int getNumberOfCompletableAchievements(const Progress&);  // number of tiers that can be claimed now
AchievementTier getFirstCompletableAchievement(const Progress&);
AchievementTier getFirstCompletableNonNotifiedAchievement(const Progress&);
int numAchievementsCompleted(const Progress&);  // number of claimed tiers
float normalizedAllAchievementCompletion(const Progress&);
}  // namespace GameLogic
