#include "player/characters/monster_instance_data.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/skills/skill_tables.h"
#include "data/world/boss_hunts.h"
#include "player/monsters/monster_utils.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/district_utils.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::BaseStat;

namespace {
const data::MonsterEvoDatabase& monsterEvoSteps() { return database<data::MonsterEvoDatabase>(); }

const data::MonsterSkillData& skillsOf(const data::MonsterData& monster) {
  const auto* row = tableRow<data::MonsterSkillDatabase>(monster.m_id);
  if (!row) throw std::runtime_error("the monster " + monster.m_id + " has no row in MonsterSkillDatabase");
  return *row;
}

// The attack range of the player's monsters, in metres. The range in their table is ignored.
constexpr double MELEE_RANGE_OVERRIDE = 0.2;

}  // namespace

MonsterInstanceData::MonsterInstanceData(const data::MonsterData& definition)
    : MonsterDefinition(definition), MonsterSkills(skillsOf(definition)) {
  for (auto& skill : MonsterSkills.m_skills) {
    auto& tree = SkillTreeProgress.emplace_back(SkillTree{.Identifier = skill.m_id});
    for (auto& node : skill.m_skillTree) tree.Nodes.push_back({.ID = node.m_id});
  }
}

const std::string& MonsterInstanceData::Id() const { return MonsterDefinition.m_id; }
const std::string& MonsterInstanceData::Category() const { return MonsterDefinition.m_category; }
int MonsterInstanceData::EvoTier() const { return monsterEvoSteps().step(m_evoEnhancement).EvoTier(); }
bool MonsterInstanceData::IsMaxEvo() const { return monsterEvoSteps().isFullyEvolved(m_evoEnhancement); }

void MonsterInstanceData::Summon() {
  m_evoEnhancement = 1;
  IsNewSummon = true;
}

void MonsterInstanceData::LevelUp() {
  Level = std::clamp(Level + 1, 0, database<data::MonsterLevelDatabase>().Levels());
}

void MonsterInstanceData::SetEnhancements(int step) {
  m_evoEnhancement = std::clamp(step, 0, MAX_EVO_ENHANCEMENT);
}
void MonsterInstanceData::SetEvoEnhancementLevel(int step) {
  if (step >= 0 && step <= monsterEvoSteps().Count()) m_evoEnhancement = step;
}

void MonsterInstanceData::EvoEnhancementLevelUp(int steps) {
  if (m_evoEnhancement + steps <= monsterEvoSteps().Count()) m_evoEnhancement += steps;
}

void MonsterInstanceData::SetEvoLevel(int tier) {
  m_evoEnhancement = monsterEvoSteps().GetEnhancementLevelForEvoTier(
      std::clamp(tier, 0, monsterEvoSteps().GetMaxEvoTierCount()));
}

void MonsterInstanceData::EvoLevelUp() {
  if (IsMaxEvo()) return;
  SetEvoLevel(EvoTier() + 1);
  HasUsedRespec = false;
}

double MonsterInstanceData::GetBaseStat(BaseStat stat) const {
  return stat == BaseStat::AttackRange ? MELEE_RANGE_OVERRIDE : MonsterDefinition.stat(stat);
}

double MonsterInstanceData::statWithBoosts(double bonusOfBoosts, BaseStat stat) const {
  if (stat == BaseStat::AttackRange) return MELEE_RANGE_OVERRIDE;
  return data::monsterStat(MonsterDefinition, stat, monsterEvoSteps().step(m_evoEnhancement),
                           database<data::MonsterLevelDatabase>().GetMonsterLevelData(Level), bonusOfBoosts);
}
double MonsterInstanceData::GetMonsterPermanentStat(BaseStat stat) const { return statWithBoosts(0, stat); }
double MonsterInstanceData::GetPermanentStat(BaseStat stat) const {
  return statWithBoosts(PrestigeUtils::GetPrestigeBuffBonus(player(), stat), stat);
}

double MonsterInstanceData::GetFinalStat(BaseStat stat, const StatFactors& factors,
                                         bool includeSquadBonuses) const {
  const Player& player = GameLogic::player();
  const double squadStat = player.squad.Stats.GetBuffForStat(stat);
  if (isChance(stat)) {  // the squad's bonus is added to a chance; all other stats are multiplied by it
    return GetPermanentStat(stat) + (squadStat - 1) + factors.sumOfChanges();
  }
  const double families =
      includeSquadBonuses ? MonsterUtils::GetSquadMultipler(player, stat) : 1 + GetCityBonus(stat);
  return GetPermanentStat(stat) * squadStat * factors.factor() * families;
}

double MonsterInstanceData::GetBuildingDamage(BaseStat stat) const {
  return isDamageStat(stat)
             ? GetBaseStat(stat) * monsterEvoSteps().step(m_evoEnhancement).m_buildingDamageMultiplier
             : 0;
}

double MonsterInstanceData::GetCategoryBonus(BaseStat stat) const {
  if (const auto* hunt = BossHuntEventUtils::GetCategoryBonus(player(), Category())) {
    switch (stat) {
      case BaseStat::AttackDamage: return hunt->m_categoryBonusAmountAttackDamage;
      case BaseStat::SkillDamage: return hunt->m_categoryBonusAmountSkillDamage;
      case BaseStat::MaxHealth: return hunt->m_categoryBonusAmountMaxHealth;
      default: return 0;
    }
  }
  const auto* family = tableRow<data::MonsterCategoryDatabase>(Category());
  if (!family) return 0;
  switch (stat) {
    case BaseStat::AttackDamage: return family->m_attackBonus;
    case BaseStat::SkillDamage: return family->m_skillBonus;
    case BaseStat::MaxHealth: return family->m_armourBonus;
    default: return 0;
  }
}

double MonsterInstanceData::GetCityBonus(BaseStat stat) const {
  const double bonus = GetCategoryBonus(stat);
  return bonus == 0 ? 0 : bonus * DistrictUtils::getCityFactorOnFamilyBonus(player(), Category());
}
}  // namespace GameLogic
