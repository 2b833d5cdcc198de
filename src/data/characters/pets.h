#pragma once
#include "data/characters/evolution.h"
#include "data/characters/monsters.h"
#include "data/characters/projectiles.h"
#include "data/enums/ai_behaviour_type.h"
#include "engine/fields/demands.h"

namespace data {
struct PetData : IStatData {
  static constexpr std::string_view table = PetId::referencedKind();
  FreeText m_id;  // id of the pet, and of its row in PetSkillDatabase
  Required<RowOf<MonsterCategoryData>> m_category;
  AiBehaviourType m_coreBehaviour{};
  RowOf<ProjectileData> m_projectileId;
  void checkContent() const;
  WORDS(m_id)
  FIELDS(m_id, m_category, m_coreBehaviour, m_projectileId, m_attackRange, m_projectileAccuracy,
         m_attackDamage, m_attackSpeed, m_splashDamage, m_splashDamageRadius, m_splashDamageBuildingRadius,
         m_critChance, m_critDamage, m_skillDamage, m_skillArmour, m_movementSpeed)
};
using PetDatabase = TypedDatabase<PetData>;

// One step of a pet's evolution. Its increases are totals: they include those of all earlier steps.
struct PetEvoData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PetEvoDatabase";
  FreeText m_id;
  int m_petEvoEnhancementTier = 1;
  CostId m_costId;      // price for reaching this step of evolution, in materials
  RewardId m_rewardId;  // reward for this step of the pet's evolution; nothing grants it yet
  float m_attackDamageIncrease = 0;
  float m_splashDamageRadiusIncrease = 0;
  float m_splashDamageBuildingRadiusIncrease = 0;
  float m_skillDamageIncrease = 0;
  float m_armourIncrease = 0;
  float m_movementSpeedIncrease = 0;
  float m_footstepDamageMultiplier = 0;  // added to the footstep damage, although it is called a multiplier
  float m_footstepRadiusIncrease = 0;
  float m_dodgeChanceMultiplier = 0;
  float m_buildingDamageMultiplier = 1;  // factor for the damage to buildings

  int EvoTier() const { return m_petEvoEnhancementTier; }
  // Returns how much this step of evolution and all before it add to the pet's stat.
  float totalIncrease(BaseStat) const;
  WORDS(m_id)
  FIELDS(m_id, m_petEvoEnhancementTier, m_costId, m_rewardId, m_attackDamageIncrease,
         m_splashDamageRadiusIncrease, m_splashDamageBuildingRadiusIncrease, m_skillDamageIncrease,
         m_armourIncrease, m_movementSpeedIncrease, m_footstepDamageMultiplier, m_footstepRadiusIncrease,
         m_dodgeChanceMultiplier, m_buildingDamageMultiplier)
};
using PetEvoDatabase = EvoDatabase<PetEvoData>;
}  // namespace data
