#include "data/characters/pets.h"

namespace data {
float PetEvoData::totalIncrease(BaseStat stat) const {
  switch (stat) {
    case BaseStat::AttackDamage: return m_attackDamageIncrease;
    case BaseStat::SplashDamageRadius: return m_splashDamageRadiusIncrease;
    case BaseStat::SplashDamageBuildingRadius: return m_splashDamageBuildingRadiusIncrease;
    case BaseStat::SkillDamage: return m_skillDamageIncrease;
    case BaseStat::SkillArmour: return m_armourIncrease;
    case BaseStat::MovementSpeed: return m_movementSpeedIncrease;
    case BaseStat::FootstepDamage: return m_footstepDamageMultiplier;
    case BaseStat::FootstepRadius: return m_footstepRadiusIncrease;
    case BaseStat::DodgeChance: return m_dodgeChanceMultiplier;
    default: return 0;
  }
}
}  // namespace data
