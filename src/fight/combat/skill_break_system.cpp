#include "fight/combat/skill_break_system.h"

#include <algorithm>

#include "data/skills/skill_tables.h"
#include "engine/content/check.h"
#include "fight/commands/character_control.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/status_effects.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
const Needed<RowOf<data::PerkSkillData>> breakPerk("deny_skill_crit_boost");

// Returns for how many seconds an interrupted boss is stunned, as the perk `breakPerk` says.
float stunSeconds() {
  const auto* perk = tableRow<data::PerkSkillDatabase>(breakPerk);
  if (perk && !perk->m_passives.empty() && !perk->m_passives.front().m_steps.empty()) {
    for (auto& action : perk->m_passives.front().m_steps.front().m_actions) {
      if (action.m_type != data::SkillActionType::ApplyCondition) continue;
      const auto& condition = std::get<data::SkillAction_ApplyStatusEffect>(action.m_values);
      if (condition.effect == "stun" && condition.duration > 0) return condition.duration;
    }
  }
  return 2;
}
}  // namespace

void SkillBreakSystem::enabled() {
  on(skillEvents().CharacterSkillChargeUpStarted, &SkillBreakSystem::SkillChargeUpStarted);
  on(combatEvents().SkillStatusEffectStarted, &SkillBreakSystem::OnSkillStatusEffectStarted);
}

void SkillBreakSystem::SkillChargeUpStarted(Fighter character, float chargeTime, float castTime) {
  // `breakPerk` rewards interrupted skills. Give it to the squad now, so that it also rewards the first
  // interruption.
  if (!Binder::SquadPerkSystem->HasUnlockedPerk(breakPerk)) Binder::SquadPerkSystem->Gain(breakPerk);
  const double breakable = chargeTime + castTime;
  if (character->IsBoss) m_breakableSkills.push_back({character, breakable, breakable});
}

void SkillBreakSystem::OnSkillStatusEffectStarted(Ref<ActiveStatusEffect> effect, Fighter target) {
  using enum data::ActiveStatusEffectType;
  const auto type = effect->StatusEffect->Type;
  if (type == Condition_Stun || type == Condition_Silence) SkillBreak(*target);
}

void SkillBreakSystem::update() {
  for (auto& skill : m_breakableSkills) skill.BreakableTimeRemaining -= clock().unscaledDelta;
  std::erase_if(m_breakableSkills, [](auto& skill) {
    return skill.BreakableTimeRemaining <= 0 || !skill.Caster || skill.Caster->IsDead;
  });
}

const SkillBreakSystem::ActiveBreakableSkill* SkillBreakSystem::activeCharge() const {
  // The skill of a boss that has disappeared stays in the list until the next update().
  for (auto skill = m_breakableSkills.rbegin(); skill != m_breakableSkills.rend(); ++skill) {
    if (skill->Caster) return &*skill;
  }
  return nullptr;
}

bool SkillBreakSystem::CanBossBeInteruppted(const CharacterInstance& boss) const {
  return std::ranges::count(m_breakableSkills, Ref(boss), &ActiveBreakableSkill::Caster) > 0;
}

void SkillBreakSystem::SkillBreak(CharacterInstance& boss) {
  const auto skill = std::ranges::find(m_breakableSkills, Ref(boss), &ActiveBreakableSkill::Caster);
  if (skill == m_breakableSkills.end()) return;
  m_breakableSkills.erase(skill);
  CmdStartCounterSkill(boss, stunSeconds());
  skillEvents().SkillBreakActivated(boss);
}
}  // namespace GameLogic
