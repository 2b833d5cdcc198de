#include "fight/characters/enemy_instance_data.h"

#include "player/tables/database.h"

namespace GameLogic {
using data::BaseStat;

namespace {
constexpr double meleeRange = 0.1f;
constexpr int stepsInTier = 5;

bool isDamage(BaseStat stat) { return stat == BaseStat::AttackDamage || stat == BaseStat::SkillDamage; }
bool growsWithDifficulty(BaseStat stat) { return isDamage(stat) || stat == BaseStat::MaxHealth; }

// Returns the factor for this stat from the boss's table row; 1 if there is none.
double bossFactor(BaseStat stat, const EnemyInstanceData::Place& place) {
  if (!place.boss) return 1;
  if (stat == BaseStat::MaxHealth) return place.boss->m_bossHealthMultiplier;
  return isDamage(stat) ? place.boss->m_bossDamageMultiplier : 1;
}

// Returns the factor by which a city boss's tier of evolution raises this stat.
double evoFactor(BaseStat stat, int tier) {
  const auto& step = database<data::MonsterEvoDatabase>().step(tier * stepsInTier - stepsInTier + 1);
  // The table has the whole factor for FootstepDamage, but only the increase for other stats: 0.2 means 1.2.
  return stat == BaseStat::FootstepDamage ? step.GetEvoBonus(stat) : 1 + step.GetEvoBonus(stat);
}
}  // namespace

EnemyInstanceData::EnemyInstanceData(const Character& kind, const Place& place)
    : EnemyDefinition(kind), m_base(namesOf(BaseStat{}).size()), m_permanent(m_base.size()) {
  Level = place.level + (place.boss ? place.boss->m_bossLevel : 0);
  if (place.boss) {
    if (place.isCityBoss) EvoTier = place.boss->m_bossEvo;
    BossSkillTriggerHpPercentage = place.boss->m_bossSkillTriggerHpPercentage;
    BossSkillCooldownOverride = place.boss->m_bossSkillCooldownOverride;
  }
  const auto& levels = database<data::EnemyLevelDatabase>();
  for (auto& [name, number] : namesOf(BaseStat{})) {
    const auto stat = static_cast<BaseStat>(number);
    if (stat == BaseStat::ProjectileId || stat == BaseStat::Cost) continue;
    double base = kind.Stats().stat(stat);
    if (stat == BaseStat::AttackRange && base == 0) base = meleeRange;
    m_base[number] = base;
    m_permanent[number] = (EvoTier > 0 ? evoFactor(stat, EvoTier) : 1) *
                          (base * levels.GetStatIncrease(stat, Level) * bossFactor(stat, place) *
                           (growsWithDifficulty(stat) ? place.difficulty : 1));
  }
}

// Returns the stat with buffs and other effects: they are added to chances, and multiply all other stats.
double EnemyInstanceData::GetFinalStat(BaseStat stat, const StatFactors& factors, bool) const {
  const double permanent = GetPermanentStat(stat);
  return isChance(stat) ? permanent + factors.sumOfChanges() : permanent * factors.factor();
}

std::string_view EnemyInstanceData::GetProjectileId() const {
  return EnemyDefinition.EnemyData ? std::string_view(EnemyDefinition.EnemyData->m_projectileId) : "";
}
}  // namespace GameLogic
