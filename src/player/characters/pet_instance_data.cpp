#include "player/characters/pet_instance_data.h"

#include <algorithm>

#include "data/characters/pets.h"
#include "data/economy/costs.h"
#include "data/skills/skill_tables.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::BaseStat;

namespace {
const data::PetEvoDatabase& petEvoSteps() { return database<data::PetEvoDatabase>(); }
const data::PetEvoData& rowOf(int step) {
  return petEvoSteps().Definitions()[std::clamp(step - 1, 0, petEvoSteps().Count() - 1)];
}

const data::PetSkillData& skillsOf(const data::PetData& pet) {
  const auto* row = tableRow<data::PetSkillDatabase>(pet.m_id);
  if (!row) throw std::runtime_error("the pet " + pet.m_id + " has no row in PetSkillDatabase");
  return *row;
}
}  // namespace

PetInstanceData::PetInstanceData(const data::PetData& definition)
    : PetDefinition(definition), PetSkills(skillsOf(definition)) {}

const std::string& PetInstanceData::Id() const { return PetDefinition.m_id; }
std::string_view PetInstanceData::GetProjectileId() const { return PetDefinition.m_projectileId; }
int PetInstanceData::EvoTier() const { return rowOf(m_evoEnhancement).EvoTier(); }
bool PetInstanceData::IsMaxEvo() const { return petEvoSteps().isFullyEvolved(m_evoEnhancement); }
void PetInstanceData::SetLevel(int level) { Level = std::clamp(level, 0, MAX_LEVEL); }
void PetInstanceData::SetEnhancements(int step) {
  m_evoEnhancement = std::clamp(step, 0, MAX_EVO_ENHANCEMENT - 1);
}
void PetInstanceData::SetEvoEnhancementLevel(int step) {
  if (step >= 0 && step < petEvoSteps().Count()) m_evoEnhancement = step;
}

void PetInstanceData::EvoEnhancementLevelUp() {
  m_evoEnhancement = std::min(m_evoEnhancement + 1, petEvoSteps().Count());
}
void PetInstanceData::SetEvoLevel(int tier) {
  m_evoEnhancement =
      petEvoSteps().GetEnhancementLevelForEvoTier(std::clamp(tier, 0, petEvoSteps().GetMaxEvoTierCount()));
}
int PetInstanceData::GetRequiredMaterialAmountToEnhance() const {
  const auto* price = tableRow<data::CostDatabase>(rowOf(m_evoEnhancement).m_costId);
  return price ? price->m_evoMaterialPet : 0;
}

double PetInstanceData::GetBaseStat(BaseStat stat) const { return PetDefinition.stat(stat); }

double PetInstanceData::GetPermanentStat(BaseStat stat) const {
  return GetBaseStat(stat) + rowOf(m_evoEnhancement).totalIncrease(stat);
}

double PetInstanceData::GetFinalStat(BaseStat stat, const StatFactors& factors, bool) const {
  // This factor makes a pet faster than its monster: otherwise the pet would never catch up.
  constexpr double ahead = 1.25;
  const double own = GetPermanentStat(stat);
  if (factors.leader > 0 && stat == BaseStat::MovementSpeed) return own * factors.leader * ahead;
  if (factors.leader > 0 && stat == BaseStat::AttackDamage) return own * factors.leader;
  const double squadStat = player().squad.Stats.GetBuffForStat(stat);
  return isChance(stat) ? own + (squadStat - 1) + factors.sumOfChanges() : own * squadStat * factors.factor();
}

double PetInstanceData::GetBuildingDamage(BaseStat stat) const {
  return isDamageStat(stat) ? GetBaseStat(stat) * rowOf(m_evoEnhancement).m_buildingDamageMultiplier : 0;
}
}  // namespace GameLogic
