#include "player/profile/squad.h"

#include <algorithm>

#include "data/economy/squad.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::BaseStat;

bool SquadLoadout::contains(std::string_view monsterId) const {
  return std::ranges::count(MonsterIds, monsterId) > 0;
}

namespace {
size_t indexOfStat(const data::SquadStat& strength) {
  return static_cast<size_t>(&strength - &data::squadStats[0]);
}
}  // namespace

int SquadStats::GetStatLevel(BaseStat stat) const {
  const auto* strength = data::squadStatOf(stat);
  return strength ? m_levels[indexOfStat(*strength)] : 0;
}

void SquadStats::SetStatLevel(BaseStat stat, int level) {
  if (const auto* strength = data::squadStatOf(stat)) m_levels[indexOfStat(*strength)] = level;
}

double SquadStats::CostToLevelUp(BaseStat stat, int targetLevel) const {
  return GetStatLevel(stat) >= targetLevel
             ? 0
             : database<data::SquadStatLevelDatabase>().GetStatIncrease(BaseStat::Cost, targetLevel);
}

double SquadStats::GetBuffForStat(BaseStat stat) const {
  if (!data::squadStatOf(stat)) return 1;
  return database<data::SquadStatLevelDatabase>().GetStatIncrease(stat, GetStatLevel(stat));
}

BaseStat SquadStats::GetLowestSquadStat() const {
  return data::squadStats[static_cast<size_t>(std::ranges::min_element(m_levels) - m_levels.begin())].stat;
}

Fighter Squad::ActiveCharacter() const {
  return ActiveCharacterIndex < CharacterInstances.size() ? CharacterInstances[ActiveCharacterIndex]
                                                          : nullptr;
}
}  // namespace GameLogic
