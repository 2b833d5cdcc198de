#include "data/characters/stats.h"

#include <stdexcept>

namespace data {
double IStatData::stat(BaseStat stat) const {
  switch (stat) {
    case BaseStat::EvoSize: return m_evoSize;
    case BaseStat::AttackRange: return m_attackRange;
    case BaseStat::ProjectileAccuracy: return m_projectileAccuracy;
    case BaseStat::AttackDamage: return m_attackDamage;
    case BaseStat::AttackSpeed: return m_attackSpeed;
    case BaseStat::SplashDamage: return m_splashDamage;
    case BaseStat::SplashDamageRadius: return m_splashDamageRadius;
    case BaseStat::SplashDamageBuildingRadius: return m_splashDamageBuildingRadius;
    case BaseStat::CritChance: return m_critChance;
    case BaseStat::CritDamage: return m_critDamage;
    case BaseStat::SkillDamage: return m_skillDamage;
    case BaseStat::SkillArmour: return m_skillArmour;
    case BaseStat::MaxHealth: return m_maxHealth;
    case BaseStat::MovementSpeed: return m_movementSpeed;
    case BaseStat::SoftCurrencyForDestroying: return m_softCurrencyForDestroying;
    case BaseStat::Experience: return m_experience;
    case BaseStat::Agro: return m_agro;
    case BaseStat::FootstepDamage: return m_stepDamage;
    case BaseStat::FootstepRadius: return m_footstepRadius;
    case BaseStat::DodgeChance: return m_dodgeChance;
    case BaseStat::ProjectileId:
    case BaseStat::Cost: break;
  }
  throw std::out_of_range("no number: " + std::string(nameOf(stat)));
}
}  // namespace data
