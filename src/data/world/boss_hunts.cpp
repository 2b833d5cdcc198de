#include "data/world/boss_hunts.h"

namespace data {
float BossHuntBuffValuesDatabase::GetBuffValue(std::string_view buffId, BuffRarity rarity,
                                               int milestoneLevel) const {
  const auto* row = GetDefinitionByStringId(std::to_string(milestoneLevel));
  if (!row) return 0;
  const float* value = (rarity == BuffRarity::Epic ? row->m_epic : row->m_standard).of(buffId);
  return value ? *value : 0;
}
}  // namespace data
