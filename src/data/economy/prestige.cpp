#include "data/economy/prestige.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "data/economy/costs.h"

namespace data {
namespace {
struct Buff {
  std::string_view id;
  float BuffValuesData::*value;
  std::string_view name;
};
constexpr Buff buffs[] = {
    {"buff_attack_damage", &BuffValuesData::m_attackDamage, "STAT_NAME_ATTACK_DAMAGE"},
    {"buff_crit_damage", &BuffValuesData::m_critDamage, "STAT_NAME_CRIT_VALUE"},
    {"buff_skill_damage", &BuffValuesData::m_skillDamage, "STAT_NAME_SKILL_DAMAGE"},
    {"buff_max_health", &BuffValuesData::m_maxHealth, "STAT_NAME_MAX_HEALTH"},
    {"buff_gold_from_enemies", &BuffValuesData::m_goldFromEnemies, "STAT_NAME_GOLD_FROM_ENEMIES"},
    {"buff_frenzy_duration", &BuffValuesData::m_frenzyDuration, "STAT_NAME_FRENZY_DURATION"},
};
const Buff* findBuff(std::string_view id) {
  const auto found = std::ranges::find(buffs, id, &Buff::id);
  return found == std::end(buffs) ? nullptr : found;
}
}  // namespace

const float* BuffValuesData::of(std::string_view buffId) const {
  const Buff* buff = findBuff(buffId);
  return buff ? &(this->*buff->value) : nullptr;
}

TextKey buffName(std::string_view buffId) {
  const Buff* buff = findBuff(buffId);
  return buff ? TextKey(buff->name) : "[" + std::string(buffId) + " UNKNOWN]";
}

void PrestigeBuffOrderData::checkContent() const {
  if (!findBuff(m_id)) throw std::runtime_error("there is no buff with this id");
}

float PrestigeBuffValuesDatabase::GetPrestigeBuffValueFromBuffId(std::string_view buffId, int level) const {
  if (!findBuff(buffId)) return -1;
  const auto* row = GetDefinitionByIndex(level - 1);
  return row ? *row->of(buffId) : 0;
}

int PrestigeBuffCostDatabase::tokens(int buffLevel, const CostDatabase& costs) const {
  const CostData* cost = nullptr;
  for (auto& row : *this) {
    if (row.m_prestigeBuffLevelBracket > buffLevel) break;
    cost = costs.GetDefinitionByStringId(row.m_costId);
  }
  return cost ? cost->m_currencyPrestige : std::numeric_limits<int>::max();
}
}  // namespace data
