#include "data/characters/monsters.h"

#include <algorithm>

namespace data {
float MonsterLevelData::GetLevelBonus(BaseStat stat, MonsterStatsType type) const {
  const auto of = [&](float type0, float type1, float type2) {
    return type == MonsterStatsType::Type0 ? type0 : type == MonsterStatsType::Type1 ? type1 : type2;
  };
  switch (stat) {
    case BaseStat::AttackDamage: return of(m_attackDamageType0, m_attackDamageType1, m_attackDamageType2);
    case BaseStat::SkillDamage: return of(m_skillDamageType0, m_skillDamageType1, m_skillDamageType2);
    case BaseStat::SkillArmour: return of(m_skillArmourType0, m_skillArmourType1, m_skillArmourType2);
    case BaseStat::MaxHealth: return of(m_maxHealthType0, m_maxHealthType1, m_maxHealthType2);
    default: return 0;
  }
}

MonsterLevelDatabase::MonsterLevelDatabase(std::vector<MonsterLevelData> rows)
    : TypedDatabase(std::move(rows)) {
  if (Count() == 0) throw std::runtime_error("the table needs at least one level");
  m_levels = static_cast<int>(std::ranges::find(*this, false, &MonsterLevelData::m_isUsed) - begin());
}

const MonsterLevelData& MonsterLevelDatabase::GetMonsterLevelData(int level) const {
  return Definitions()[std::clamp(level, 0, Count() - 1)];
}

float MonsterEvoData::GetEvoBonus(BaseStat stat) const {
  switch (stat) {
    case BaseStat::AttackDamage: return m_attackDamageIncrease;
    case BaseStat::SplashDamageRadius: return m_splashDamageRadiusIncrease;
    case BaseStat::SplashDamageBuildingRadius: return m_splashDamageBuildingRadiusIncrease;
    case BaseStat::SkillDamage: return m_skillDamageIncrease;
    case BaseStat::SkillArmour: return m_armourIncrease;
    case BaseStat::MaxHealth: return m_maxHealthIncrease;
    case BaseStat::MovementSpeed: return m_movementSpeedIncrease;
    case BaseStat::SoftCurrencyForDestroying: return m_softCurrencyIncrease;
    case BaseStat::Experience: return m_experienceIncrease;
    case BaseStat::FootstepDamage: return m_footstepDamageMultiplier;
    case BaseStat::FootstepRadius: return m_footstepRadiusIncrease;
    case BaseStat::DodgeChance: return m_dodgeChanceMultiplier;
    default: return 0;
  }
}

float MonsterEvoDatabase::GetNormalisedEvo(int evoTier) const {
  const int tiers = GetMaxEvoTierCount();
  return evoTier <= 1 || tiers < 2 ? 0 : static_cast<float>(evoTier - 1) / static_cast<float>(tiers - 1);
}

const MonsterEvoData& MonsterEvoDatabase::step(int enhancementLevel) const {
  return Definitions()[std::clamp(enhancementLevel - 1, 0, Count() - 1)];
}

double monsterStat(const MonsterData& monster, BaseStat stat, const MonsterEvoData& evo,
                   const MonsterLevelData& level, double bonusOfBoosts) {
  const double base = monster.stat(stat), evolved = evo.GetEvoBonus(stat);
  const double levelled = level.GetLevelBonus(stat, monster.m_levelingStatsType);
  if (stat == BaseStat::FootstepDamage) return base * (1 + levelled + bonusOfBoosts) * evolved;
  return base * (1 + evolved + levelled) * (1 + bonusOfBoosts);
}
}  // namespace data
