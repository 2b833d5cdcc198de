#include "player/missions/achievements.h"

#include <algorithm>

#include "data/balance/achievements.h"
#include "data/tables/find.h"
#include "player/profile/hero_stats.h"
#include "player/profile/progress.h"

namespace GameLogic {
namespace {
using Tiers = std::map<FreeText, int>;
int tierIn(const Tiers& tiers, std::string_view id) {
  const auto found = tiers.find(FreeText(id));
  return found == tiers.end() ? 0 : found->second;
}
int claimedAchievementTier(const Progress& progress, std::string_view id) {
  return tierIn(progress.CumulativeHeroStats->AchievementTiers, id);
}

double countForAchievement(const Progress& progress, std::string_view id) {
  const HeroStats& stats = *progress.CumulativeHeroStats;
  if (id == "CollectCoins") return stats.CoinsEarned;
  if (id == "CompleteFloors") return stats.FloorsCompleted;
  if (id == "KillEnemies") return stats.MonstersKilled;
  if (id == "MultikillEnemies") return stats.MultikilledMonsters;
  // HighestFloor counts a district as soon as the player reaches it, but this achievement requires a victory.
  if (id == "BeatBoss") return stats.HighestFloor - 1;
  if (id == "IdentifyItems") return stats.ItemsUnlocked;
  if (id == "UpgradeItems") return stats.ItemUpgrades;
  // Despite its name, SilverChestsOpened counts the chests that bosses drop.
  if (id == "OpenSilverChests") return stats.SilverChestsOpened;
  if (id == "RetireHero") return progress.PrestigeLevel;
  if (id == "RankUps") return stats.RankUps;
  return 0;
}
}  // namespace

int getCurrentTier(const Progress& progress, std::string_view id) {
  return std::clamp(claimedAchievementTier(progress, id) + 1, 1, App::ConfigAchievements::MAX_TIER);
}

bool isAtMaxTier(const Progress& progress, std::string_view id) {
  return getCurrentTier(progress, id) >= App::ConfigAchievements::MAX_TIER;
}
bool isClaimed(const Progress& progress, std::string_view id, int tier) {
  return claimedAchievementTier(progress, id) >= tier;
}
bool isNotified(const Progress& progress, std::string_view id, int tier) {
  return tierIn(progress.CumulativeHeroStats->NotifiedTiers, id) >= tier;
}

GoalProgress achievementProgress(const Progress& progress, std::string_view id, int tier) {
  const auto* found =
      data::findBy(App::ConfigAchievements::SHARED_DATA(), &App::ConfigAchievements::SharedData::m_id, id);
  if (!found) return {};
  const double required = found->requirement(tier).value_or(0);
  GoalProgress result = computeProgress(countForAchievement(progress, id), required);
  if (found->BooleanProgress && !result.isComplete()) result = {};
  return result;
}

bool canComplete(const Progress& progress, std::string_view id, int tier) {
  return tier > claimedAchievementTier(progress, id) && tier <= App::ConfigAchievements::MAX_TIER &&
         achievementProgress(progress, id, tier).isComplete();
}

int getNumberOfCompletableAchievements(const Progress& progress) {
  int tiers = 0;
  for (auto& achievement : App::ConfigAchievements::SHARED_DATA()) {
    int tier = getCurrentTier(progress, achievement.m_id);
    for (; canComplete(progress, achievement.m_id, tier); ++tier) ++tiers;
  }
  return tiers;
}

namespace {
AchievementTier firstCompletable(const Progress& progress, bool onlyNews) {
  for (auto& achievement : App::ConfigAchievements::SHARED_DATA()) {
    const int tier = getCurrentTier(progress, achievement.m_id);
    if (canComplete(progress, achievement.m_id, tier) &&
        !(onlyNews && isNotified(progress, achievement.m_id, tier)))
      return {achievement.m_id, tier};
  }
  return {};
}
}  // namespace

AchievementTier getFirstCompletableAchievement(const Progress& progress) {
  return firstCompletable(progress, false);
}
AchievementTier getFirstCompletableNonNotifiedAchievement(const Progress& progress) {
  return firstCompletable(progress, true);
}

int numAchievementsCompleted(const Progress& progress) {
  int tiers = 0;
  for (auto& achievement : App::ConfigAchievements::SHARED_DATA())
    tiers += claimedAchievementTier(progress, achievement.m_id);
  return tiers;
}
float normalizedAllAchievementCompletion(const Progress& progress) {
  return static_cast<float>(numAchievementsCompleted(progress)) /
         static_cast<float>(std::max(1, App::ConfigAchievements::GetTotalNumAchievements()));
}
}  // namespace GameLogic
