#include "data/economy/squad.h"

#include <algorithm>
#include <stdexcept>

namespace data {
float SquadStatLevelData::GetIncrease(BaseStat stat) const {
  switch (stat) {
    case BaseStat::AttackDamage: return m_attackDamageIncrease;
    case BaseStat::SkillDamage: return m_skillDamageIncrease;
    case BaseStat::MaxHealth: return m_maxHealthIncrease;
    case BaseStat::Cost: return m_costIncrease;
    default: return 0;
  }
}
float SquadStatLevelData::GetScale(BaseStat stat) const {
  switch (stat) {
    case BaseStat::AttackDamage: return m_attackDamageScale;
    case BaseStat::SkillDamage: return m_skillDamageScale;
    case BaseStat::MaxHealth: return m_maxHealthScale;
    case BaseStat::Cost: return m_costScale;
    default: return 0;
  }
}

void SquadStatUpgradeData::checkContent() const {
  if (!m_id.starts_with("perk_"))
    throw std::runtime_error("only perks whose name begins with perk_ have texts, and can be sold");
}

std::string_view SquadStatUpgradeData::costId(int perkLevel) const {
  const std::string_view ids[] = {m_unlockCostId,   m_upgradeCostId1, m_upgradeCostId2,
                                  m_upgradeCostId3, m_upgradeCostId4, m_upgradeCostId5};
  return perkLevel < 1 || perkLevel > std::ssize(ids) ? "" : ids[perkLevel - 1];
}

std::vector<const SquadStatUpgradeData*> SquadStatUpgradeDatabase::GetAllForStatType(
    SquadUpgradeStatType type) const {
  std::vector<const SquadStatUpgradeData*> perks;
  for (auto& row : *this) {
    if (row.m_statType == type) perks.push_back(&row);
  }
  return perks;
}

PlayerLevelDatabase::PlayerLevelDatabase(std::vector<PlayerLevelData> rows)
    : TypedDatabase(std::move(rows)),
      m_levels(static_cast<int>(std::ranges::find(*this, false, &PlayerLevelData::m_isUsed) - begin())) {}
}  // namespace data
