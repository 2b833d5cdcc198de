#include "player/profile/ranks.h"

#include <algorithm>

#include "data/economy/shared_rules.h"
#include "data/economy/squad.h"
#include "data/enums/resource_type.h"
#include "player/tables/csv_row.h"
#include "player/tables/database.h"

namespace GameLogic {
LevelUpRules::LevelUpRules(const std::string& csv) {
  forEachCsvRow(csv, std::string(source) + ".csv", [this](const CsvRow& row) {
    if (!m_maxEnergy.try_emplace(row.parseInt(0), row.parseInt(2)).second)
      row.fail(0, "a rank that no other row has");
    m_levelXpRequirements.push_back(row.parseInt(1));
  });
  if (m_maxEnergy.empty()) throw std::runtime_error(std::string(source) + ".csv: there are no ranks");
}

LevelUpRules::LevelUpRules() : LevelUpRules(readCsvResource(source)) {}

int LevelUpRules::getMaxEnergyForLevel(int rank) const {
  const auto next = m_maxEnergy.upper_bound(rank);
  return next == m_maxEnergy.begin() ? next->second : std::prev(next)->second;
}

double LevelUpRules::getXpRequirementForLevel(int rank) const {
  const auto place = static_cast<size_t>(std::max(0, rank));
  return place < m_levelXpRequirements.size() ? m_levelXpRequirements[place] : 0;
}
int LevelUpRules::getLevelForXp(double xp) const {
  const auto next = std::upper_bound(m_levelXpRequirements.begin() + 1, m_levelXpRequirements.end(), xp);
  return static_cast<int>(next - m_levelXpRequirements.begin()) - 1;
}
double LevelUpRules::getNeededXpForTargetLevel(int fromRank, int targetRank) const {
  if (fromRank + 1 >= std::ssize(m_levelXpRequirements)) return 0;
  return getXpRequirementForLevel(targetRank) - getXpRequirementForLevel(fromRank);
}
double LevelUpRules::getProgressTowardsNextLevel(int rank, double totalXp) const {
  return totalXp - getXpRequirementForLevel(rank);
}
float LevelUpRules::getNormalizedProgressTowardsNextLevel(int rank, double totalXp) const {
  const double needed = getNeededXpForTargetLevel(rank, rank + 1);
  if (needed <= 0) return 1;  // the last rank
  return static_cast<float>(std::clamp(getProgressTowardsNextLevel(rank, totalXp) / needed, 0.0, 1.0));
}

bool isAtMaxRank(const Player& player) {
  return player.progress.Rank >= database<data::PlayerLevelDatabase>().Levels();
}

double xpCostOfNextRank(const Player& player) { return xpCostOfNextRank(player.progress.Rank); }
double xpCostOfNextRank(int rank) { return data::experienceForNextRank(*Binder::Databases, rank); }

bool canRankUp(const Player& player) {
  return data::hasExperienceForNextRank(*Binder::Databases, player.progress.Rank,
                                        player.wallet.getResourceAmount(data::ResourceType::Xp));
}

RankProgress rankProgressBefore(const Player& player, double gainedXp) {
  RankProgress before{player.progress.Rank,
                      player.wallet.getResourceAmount(data::ResourceType::Xp) - gainedXp};
  while (before.experience < 0 && before.rank > 1) before.experience += xpCostOfNextRank(--before.rank);
  before.experience = std::max(0.0, before.experience);
  return before;
}

float getNormalizedProgressTowardsNextLevel(const Player& player) {
  if (isAtMaxRank(player)) return 1;
  const double share =
      player.wallet.getResourceAmount(data::ResourceType::Xp) / std::max(1.0, xpCostOfNextRank(player));
  return static_cast<float>(std::clamp(share, 0.0, 1.0));
}
}  // namespace GameLogic
