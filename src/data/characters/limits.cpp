#include "data/characters/limits.h"

#include <algorithm>

#include "data/characters/prefabs.h"
#include "engine/content/check.h"

namespace data {
float DebuffCapData::minDebuffFactor(BaseStat stat) const {
  switch (stat) {
    case BaseStat::AttackDamage: return m_attack_damage;
    case BaseStat::AttackSpeed: return m_attack_speed;
    case BaseStat::SplashDamage: return m_splash_damage;
    case BaseStat::SplashDamageRadius: return m_splash_damage_radius;
    case BaseStat::CritChance: return m_crit_chance;
    case BaseStat::CritDamage: return m_crit_damage;
    case BaseStat::SkillDamage: return m_skill_damage;
    case BaseStat::SkillArmour: return m_skill_armour;
    case BaseStat::MaxHealth: return m_max_health;
    case BaseStat::MovementSpeed: return m_movement_speed;
    case BaseStat::SoftCurrencyForDestroying: return m_soft_currency_for_destroying_enemies;
    case BaseStat::Agro: return m_agro;
    case BaseStat::FootstepDamage: return m_footstep_damage;
    case BaseStat::DodgeChance: return m_dodge_chance;
    default: return 0;
  }
}

double combinedBuffFactor(const std::vector<double>& changes, double minDebuffFactor) {
  double gained = 1, left = 1;
  for (const double change : changes) {
    if (change > 0)
      gained += change;
    else
      left *= 1 + change;
  }
  return gained * (left < 1 ? std::max(left, minDebuffFactor) : left);
}

namespace {
const Needed<RowOf<CharacterAgentData>> monster("Monster"), boss("Boss"), soldier("Soldier"),
    others("Default");
}

std::string_view sharedRowIdOf(CharacterPrefab prefab) {
  using enum CharacterPrefab;
  if (prefab == soldier_s1_01 || prefab == soldier_s1_02 || prefab == soldier_s1_03) return soldier;
  switch (kindOf(prefab)) {
    case CharacterKind::Monster: return monster;
    case CharacterKind::Boss: return boss;
    default: return others;
  }
}
}  // namespace data
