#include "fight/characters/enemy_instance_data.h"

#include <algorithm>
#include <cmath>

#include "fight/characters/character_instance.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::BaseStat;

namespace {
constexpr double meleeRange = 0.1f;
constexpr int stepsInTier = 5;

bool isDamage(BaseStat stat) { return stat == BaseStat::AttackDamage || stat == BaseStat::SkillDamage; }
bool growsWithDifficulty(BaseStat stat) { return isDamage(stat) || stat == BaseStat::MaxHealth; }

// Returns how many seconds a squad needs on average to beat a boss of this health, if it is led by this
// monster. Real fights take from half to twice as long.
double secondsToBeat(double health, const CharacterInstance& monster) {
  // In simulated lives, a squad did `attacks` times the damage of its leader's attacks. Its skills did the
  // leader's skill damage `skillsPerSecond` times a second. A frenzy multiplied both by `frenzy`, besides
  // what it adds to the leader's own attacks.
  constexpr double attacks = 1.15, skillsPerSecond = 2, frenzy = 1.3;
  const double criticalHits =
      monster.GetStat(BaseStat::CritChance) * (monster.GetStat(BaseStat::CritDamage) - 1);
  const double damagePerSecond =
      attacks * monster.DamagePerHit() * monster.AttacksPerSecond() * (1 + criticalHits) +
      skillsPerSecond * monster.GetStat(BaseStat::SkillDamage);
  return health / (damagePerSecond * (player().squad.BerserkActive ? frenzy : 1));
}

// Returns the factor by which the boss must change the length of a fight that would take so many seconds.
double lengthFactor(double seconds, const EnemyInstanceData::Place& place) {
  if (place.boss->m_bossUsualFight <= 0 || !(seconds > 0)) return 1;
  // With this exponent, a squad that is 100 times as strong wins in half the time.
  constexpr double evenness = 0.85;
  // A shorter fight means a stronger boss. Below this factor, the boss would kill a monster at one blow.
  constexpr double least = 0.5;
  const double factor = std::max(least, std::pow(place.boss->m_bossUsualFight / seconds, evenness));
  return place.wasBeaten ? std::min(factor, 1.) : factor;
}

// Returns the factor for this stat from the boss's table row; 1 if there is none.
double bossFactor(BaseStat stat, const EnemyInstanceData::Place& place) {
  if (!place.boss) return 1;
  if (stat == BaseStat::MaxHealth) return place.boss->m_bossHealthMultiplier;
  return isDamage(stat) ? place.boss->m_bossDamageMultiplier : 1;
}

// Returns the factors for the cooldowns of a boss's skills. If the boss's row has none, as in hunts, returns
// those of the city that this monster holds in the story.
std::vector<float> cooldownFactors(const Character& kind, const data::BossData& boss) {
  if (!boss.m_bossSkillCooldownOverride.empty() || !kind.MonsterData) return boss.m_bossSkillCooldownOverride;
  const auto& cities = database<data::CitiesDatabase>();
  const auto own = std::ranges::find_if(
      cities, [&](auto& city) { return city.BossMonster(0) == std::string_view(kind.MonsterData->m_id); });
  return own == cities.end() ? std::vector<float>() : own->m_bossSkillCooldownOverride;
}

// Returns the factor by which a city boss's tier of evolution raises this stat.
double evoFactor(BaseStat stat, int tier) {
  const auto& step = database<data::MonsterEvoDatabase>().step(tier * stepsInTier - stepsInTier + 1);
  // The table has the whole factor for FootstepDamage, but only the increase for other stats: 0.2 means 1.2.
  return stat == BaseStat::FootstepDamage ? step.totalIncreaseOrFactor(stat)
                                          : 1 + step.totalIncreaseOrFactor(stat);
}
}  // namespace

EnemyInstanceData::EnemyInstanceData(const Character& kind, const Place& place)
    : EnemyDefinition(kind), m_base(namesOf(BaseStat{}).size()), m_permanent(m_base.size()) {
  Level = place.level + (place.boss ? place.boss->m_bossLevel : 0);
  if (place.boss) {
    if (place.isCityBoss) EvoTier = place.boss->m_bossEvo;
    BossSkillTriggerHpPercentage = place.boss->m_bossSkillTriggerHpPercentage;
    BossSkillCooldownOverride = cooldownFactors(kind, *place.boss);
    constexpr float ifBeatenBefore = 0.4f;
    BossShortestFight = place.boss->m_bossShortestFight * (place.wasBeaten ? ifBeatenBefore : 1);
    WasBeaten = place.wasBeaten;
  }
  for (auto& [name, number] : namesOf(BaseStat{})) {
    const auto stat = static_cast<BaseStat>(number);
    if (stat == BaseStat::ProjectileId || stat == BaseStat::Cost) continue;
    double base = kind.Stats().stat(stat);
    if (stat == BaseStat::AttackRange && base == 0) base = meleeRange;
    if (stat == BaseStat::MovementSpeed && base > 0 && !place.boss)
      base = std::max<double>(base, place.leastSpeed);
    m_base[number] = base;
    m_permanent[number] = (EvoTier > 0 ? evoFactor(stat, EvoTier) : 1) *
                          (base * database<data::EnemyLevelDatabase>().GetStatIncrease(stat, Level) *
                           bossFactor(stat, place) * (growsWithDifficulty(stat) ? place.difficulty : 1));
  }
  double& health = m_permanent[size_t(BaseStat::MaxHealth)];
  health = place.health.adapted(health);
  if (place.boss && place.opponent) adaptBossToSquad(place);
}

// Makes the fight take nearly as long as usual. Multiplies the boss's health and divides its damage by the
// same factor, so that the same squads win.
void EnemyInstanceData::adaptBossToSquad(const Place& place) {
  double& health = m_permanent[size_t(BaseStat::MaxHealth)];
  const double factor = lengthFactor(secondsToBeat(health, *place.opponent), place);
  health *= factor;
  for (const auto damage : {BaseStat::AttackDamage, BaseStat::SkillDamage}) {
    m_permanent[size_t(damage)] /= factor;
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
