#include "data/world/cities.h"

#include <algorithm>
#include <stdexcept>

#include "data/tables/looping_tail.h"

namespace data {
namespace {
template <class Ids>
std::string_view onlyIdOrIdAt(const Ids& ids, int index) {
  if (ids.size() == 1) return ids[0];
  return index >= 0 && index < static_cast<int>(ids.size()) ? std::string_view(ids[index]) : "";
}
}  // namespace

std::string_view CitiesData::MonsterCategoryBonusId(int categoryIndex) const {
  return onlyIdOrIdAt(m_monsterCategories, categoryIndex);
}
std::string_view CitiesData::BossMonster(int monsterIndex) const {
  return onlyIdOrIdAt(m_monsterIds, monsterIndex);
}

CitiesDatabase::CitiesDatabase(std::vector<CitiesData> rows)
    : TypedDatabase(std::move(rows)), m_loopIndex(firstLooping(*this)) {
  for (auto& city : *this) (city.m_loop ? m_loopBossKills : m_nonLoopBossKills) += city.m_numDistricts;
  if (m_loopIndex >= 0 && m_loopBossKills < 1)
    throw std::runtime_error("the cities with m_loop need districts (m_numDistricts)");
}

// Returns the place that a player has reached after this many defeated bosses.
CitiesDatabase::Place CitiesDatabase::cityAfterBossKills(int bossKills) const {
  int left = bossKills, completed = 0;
  // Skip complete rounds through the repeated cities, so that the loop below looks at each city only once.
  if (m_loopIndex >= 0 && left >= m_nonLoopBossKills + m_loopBossKills) {
    const int rounds = (left - m_nonLoopBossKills) / m_loopBossKills;
    left -= rounds * m_loopBossKills;
    completed = rounds * (Count() - m_loopIndex);
  }
  for (int city = 0; city < Count(); ++city) {
    const int bosses = Definitions()[city].m_numDistricts;
    if (left < bosses) return {city, completed + city, bosses - left};
    left -= bosses;
  }
  return {};
}

const CitiesData* CitiesDatabase::GetCitiesDataForBossKills(int bossKills) const {
  return GetDefinitionByIndex(cityAfterBossKills(bossKills).city);
}
int CitiesDatabase::GetCitiesCompleted(int bossKills) const {
  return cityAfterBossKills(bossKills).completed;
}
bool CitiesDatabase::IsCityBossDistrict(int bossKills) const {
  return cityAfterBossKills(bossKills).bossesLeft == 1;
}

int CitiesDatabase::GetIndexOfCity(const CitiesData& city) const {
  const auto found = std::ranges::find(*this, city.m_id, &CitiesData::m_id);
  return found == end() ? -1 : static_cast<int>(found - begin());
}
}  // namespace data
