#pragma once
#include <string>

#include "player/missions/missions.h"

// Queries about achievements, which have three tiers each. The game does not let the player claim them yet.
namespace GameLogic {
struct AchievementTier {
  std::string id;  // the achievement's id; empty: no achievement
  int tier = 0;
};

// Returns the achievement's first unclaimed tier, counted from 1; the last tier if all are claimed.
int getCurrentTier(const Progress&, std::string_view achievementId);
bool isAtMaxTier(const Progress&, std::string_view achievementId);
bool isClaimed(const Progress&, std::string_view achievementId, int tier);
// Whether the player has been notified that he can claim this tier of the achievement.
bool isNotified(const Progress&, std::string_view achievementId, int tier);
GoalProgress achievementProgress(const Progress&, std::string_view achievementId, int tier);
bool canComplete(const Progress&, std::string_view achievementId, int tier);
// Returns how many tiers the player can claim now, of all achievements together.
int getNumberOfCompletableAchievements(const Progress&);
AchievementTier getFirstCompletableAchievement(const Progress&);
AchievementTier getFirstCompletableNonNotifiedAchievement(const Progress&);
// Returns how many achievement tiers are claimed. The first tier of each achievement counts as claimed from
// the start.
int numAchievementsCompleted(const Progress&);
float normalizedAllAchievementCompletion(const Progress&);
}  // namespace GameLogic
