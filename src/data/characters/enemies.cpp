#include "data/characters/enemies.h"

#include <algorithm>
#include <stdexcept>

namespace data {
CharacterPrefab prefabOf(const EnemyData& defender) {
  return defender.m_prefab == CharacterPrefab::UNSPECIFIED ? prefabOf(defender.m_id) : defender.m_prefab;
}

AiBehaviourType EnemyData::coreBehaviour() const {
  if (m_coreBehaviour != AiBehaviourType::None) return m_coreBehaviour;
  return isMelee() ? AiBehaviourType::MonsterMelee : AiBehaviourType::MonsterRanged;
}

void EnemyLevelData::checkContent() const {
  if (m_maxHealthIncrease <= -1 || m_progressHelper <= 0)
    throw std::runtime_error("m_maxHealthIncrease must be more than -1, m_progressHelper more than 0");
}

bool EnemyGroupData::isEmpty() const {
  return std::ranges::none_of(m_groups, [](auto& member) { return member.m_enemyQuantity > 0; });
}

void EnemyGroupData::checkContent() const {
  if (isEmpty()) throw ContentWarning("this group has no defenders");
}

float EnemyLevelData::GetIncrease(BaseStat stat) const {
  switch (stat) {
    case BaseStat::AttackDamage: return m_attackDamageIncrease;
    case BaseStat::SkillDamage: return m_skillDamageIncrease;
    case BaseStat::SkillArmour: return m_skillArmourIncrease;
    case BaseStat::MaxHealth: return m_maxHealthIncrease;
    default: return 0;
  }
}
}  // namespace data
