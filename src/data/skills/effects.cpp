#include "data/skills/effects.h"

namespace data {
void SkillEffectData::fields(const FieldWalk& see) {
  see("m_id", m_id);
  StatModificationEffectData::fields(see);
  TagEffectData::fields(see);
  CapabilitiesEffectData::fields(see);
  SingleShotEffectData::fields(see);
}

SkillEffectData operator*(SkillEffectData effect, float strength) {
  eachField(typeOf<SkillEffectData>(), &effect, [&](const Field& field) {
    if (field.type->kind == Type::Float) *static_cast<float*>(field.at) *= strength;
  });
  return effect;
}

float StatModificationEffectData::GetEffectForStat(BaseStat stat) const {
  switch (stat) {
    case BaseStat::AttackDamage: return m_effectAttackDamage;
    case BaseStat::AttackSpeed: return m_effectAttackSpeed;
    case BaseStat::SplashDamage: return m_effectSplashDamage;
    case BaseStat::SplashDamageRadius: return m_effectSplashDamageArea;
    case BaseStat::CritChance: return m_effectCritChance;
    case BaseStat::CritDamage: return m_effectCritDamage;
    case BaseStat::SkillDamage: return m_effectSkillDamage;
    case BaseStat::SkillArmour: return m_effectSkillArmour;
    case BaseStat::MaxHealth: return m_effectMaxHealth;
    case BaseStat::MovementSpeed: return m_effectMovementSpeed;
    case BaseStat::SoftCurrencyForDestroying: return m_effectSoftCurrencyForDestroyingEnemies;
    case BaseStat::Agro: return m_agro;
    case BaseStat::FootstepDamage: return m_footstepDamage;
    case BaseStat::DodgeChance: return m_dodgeChance;
    default: return 0;
  }
}
}  // namespace data
