#include "data/world/maps.h"

#include <algorithm>

#include "data/tables/looping_tail.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"

namespace data {
namespace {
// Throws if no district has m_loop: after the last district, the player would have no next one.
template <class Maps>
void requireLoopingDistricts(Resources& content) {
  if (Maps(content.table<MapData>(Maps::table)).LoopIndex() < 0)
    throw std::runtime_error("the last districts need m_loop, because no others follow them");
}

// Throws if a district has no defenders: it could never be won.
template <class Maps>
void checkDistrictsHaveDefenders(Resources& content) {
  const EnemyGroupsDatabase groups(content.table<EnemyGroupData>(EnemyGroupData::table));
  const auto isEmpty = [&](std::string_view id) {
    const auto* group = groups.GetDefinitionByStringId(id);
    return !group || group->isEmpty();
  };
  for (auto& map : content.table<MapData>(Maps::table)) {
    if (std::ranges::all_of(map.m_groupIds, isEmpty))
      throw std::runtime_error(map.m_id + ": none of its groups has defenders, so it could never be won");
  }
}

template <class... Maps>
bool registerDefenderChecks() {
  return (registerTableRule(Maps::table, checkDistrictsHaveDefenders<Maps>) && ...);
}
const bool registeredAtStart =
    registerTableRule(MapDatabase::table, requireLoopingDistricts<MapDatabase>) &&
    registerTableRule(BossHunt_MapDatabase::table, requireLoopingDistricts<BossHunt_MapDatabase>) &&
    registerDefenderChecks<MapDatabase, Tutorial_MapDatabase, BossHunt_MapDatabase>();
}  // namespace

MapDatabase::MapDatabase(std::vector<MapData> rows)
    : TypedDatabase(std::move(rows)), m_loopIndex(firstLooping(*this)) {
  for (auto& map : *this) {
    m_bossesBefore.push_back(m_bossesBefore.back() + map.m_isBossLevel);
    if (map.m_groupSpacing.size() != map.m_groupIds.size())
      throw std::runtime_error(map.m_id + ": each of its m_groupIds needs an m_groupSpacing");
  }
}

const MapData* MapDatabase::GetNextMap(int completedDistricts) const {
  return GetDefinitionByIndex(wrapIndex(completedDistricts, m_loopIndex, Count()));
}

int MapDatabase::bossesBefore(int district) const {
  const auto beforeRow = [&](int row) { return m_bossesBefore[static_cast<size_t>(std::max(row, 0))]; };
  if (district <= Count()) return beforeRow(district);
  const int round = Count() - m_loopIndex, behind = district - Count();
  return beforeRow(Count()) + behind / round * (beforeRow(Count()) - beforeRow(m_loopIndex)) +
         beforeRow(m_loopIndex + behind % round) - beforeRow(m_loopIndex);
}

void BossListData::checkContent() const {
  std::vector<KindAndName> needed{{"boss portrait", m_id}};
  // A boss without a row in MonsterDatabase needs a text with its name. The text's key is the boss's id in
  // capital letters.
  if (!isNameInCheckedContent(MonsterId::referencedKind(), m_id)) needed.push_back({"text", upperCase(m_id)});
  checkNamesExist(needed);
}

BossListDatabase::BossListDatabase(std::vector<BossListData> rows)
    : TypedDatabase(std::move(rows)), m_loopIndex(firstLooping(*this)) {
  if (Count() == 0) throw std::runtime_error("the table needs at least one boss");
}

const BossListData& BossListDatabase::GetNextBoss(int bossesKilled) const {
  const int index = wrapIndex(bossesKilled, m_loopIndex, Count());
  return Definitions()[index < 1 ? 0 : index];
}
}  // namespace data
