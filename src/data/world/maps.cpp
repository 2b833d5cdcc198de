#include "data/world/maps.h"

#include "data/tables/looping_tail.h"

namespace data {
MapDatabase::MapDatabase(std::vector<MapData> rows)
    : TypedDatabase(std::move(rows)), m_loopIndex(firstLooping(*this)) {
  for (auto& map : *this) {
    if (map.m_isBossLevel) ++(map.m_loop ? m_bossesInLoop : m_bossesNotInLoop);
    if (map.m_groupsBeforeGap < 1 || map.m_groupIds.empty() ||
        map.m_groupSpacing.size() != map.m_groupIds.size()) {
      throw std::runtime_error(
          std::string(table) + ": " + map.m_id +
          ": a district needs m_groupIds, an m_groupSpacing for each, and m_groupsBeforeGap from 1 up");
    }
  }
}

const MapData* MapDatabase::GetNextMap(int district) const {
  return GetDefinitionByIndex(inLoopingTail(district, m_loopIndex, Count()));
}

BossListDatabase::BossListDatabase(std::vector<BossListData> rows)
    : TypedDatabase(std::move(rows)), m_loopIndex(firstLooping(*this)) {
  if (Count() == 0) throw std::runtime_error(std::string(table) + ": a boss at least is needed");
}

const BossListData& BossListDatabase::GetNextBoss(int bossesKilled) const {
  const int index = inLoopingTail(bossesKilled, m_loopIndex, Count());
  return Definitions()[index < 1 ? 0 : index];
}
}  // namespace data
