#pragma once
#include "data/enums/characters.h"
#include "engine/fields/demands.h"

namespace data {
// The stats that a kind of character begins with. Each table has columns for some of them; the others stay 0.
struct IStatData {
  int m_evoSize = 0;
  float m_attackRange = 0;
  Share m_projectileAccuracy;
  float m_attackDamage = 0;
  float m_attackSpeed = 0;  // attacks a second
  float m_splashDamage = 0;
  float m_splashDamageRadius = 0;
  float m_splashDamageBuildingRadius = 0;
  Share m_critChance;
  float m_critDamage = 0;
  float m_skillDamage = 0;
  float m_skillArmour = 0;
  float m_maxHealth = 0;
  float m_movementSpeed = 0;
  float m_softCurrencyForDestroying = 0;
  float m_experience = 0;
  float m_agro = 0;
  float m_stepDamage = 0;
  float m_footstepRadius = 0;
  Share m_dodgeChance;

  double stat(BaseStat) const;  // throws for ProjectileId and Cost: these have no number in this table
};
}  // namespace data
