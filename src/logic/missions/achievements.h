#pragma once
#include <string>

#include "logic/missions/missions.h"

// Queries about achievements. Each has three tiers, which are claimed one after the other. Nothing in the
// game lets the player claim them yet.
namespace GameLogic {
struct AchievementTier {
  std::string id;  // the achievement's id; empty: no achievement
  int tier = 0;
};

// Returns the tier of the achievement that the player can claim next; the last one if he has claimed all.
// Tiers are counted from 1.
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
// Returns how many tiers the player has claimed, of all achievements together. The first tier of each
// achievement counts as claimed from the start.
int numAchievementsCompleted(const Progress&);
float normalizedAllAchievementCompletion(const Progress&);
}  // namespace GameLogic
