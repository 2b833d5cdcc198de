#include "fight/combat/skill_break_system.h"

#include <algorithm>

#include "data/skills/skill_tables.h"
#include "engine/content/check.h"
#include "fight/buffs/buff_system.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/phases/time_system.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"
#include "player/profile/player.h"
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
      const auto& condition = std::get<data::action::ApplyStatusEffect>(action.m_values);
      if (condition.effect == "stun" && condition.duration > 0) return condition.duration;
    }
  }
  return 2;
}
}  // namespace

void SkillBreakSystem::enabled() {
  on(skillEvents().CharacterSkillChargeUpStarted, &SkillBreakSystem::onChargeUp);
  on(combatEvents().CharacterConditionChanged, &SkillBreakSystem::onCondition);
  on(combatEvents().SkillStatusEffectStarted, &SkillBreakSystem::onStatusEffect);
}

void SkillBreakSystem::onChargeUp(Fighter character, float chargeTime, float castTime) {
  // `breakPerk` rewards interrupted skills. Give it to the squad now, so that it also rewards the first
  // interruption.
  if (!Binder::SquadPerkSystem->HasUnlockedPerk(breakPerk)) Binder::SquadPerkSystem->Gain(breakPerk);
  if (!character->IsBoss) return;
  std::erase_if(m_breakableSkills, [&](auto& charge) { return charge.caster == character; });
  m_breakableSkills.push_back({character, double(chargeTime + castTime)});
}

void SkillBreakSystem::onCondition(Fighter character, data::CharacterCondition condition, bool state) {
  if (state && condition == data::CharacterCondition::Stun) SkillBreak(*character);
}

void SkillBreakSystem::onStatusEffect(Ref<ActiveStatusEffect>, Fighter target) {
  if (target->Silenced() || target->Stunned()) SkillBreak(*target);
}

void SkillBreakSystem::update() {
  if (!isFighting() || (Binder::TimeSystem && Binder::TimeSystem->paused())) return;
  for (auto& charge : m_breakableSkills) charge.secondsLeft -= clock().unscaledDelta;
  std::erase_if(m_breakableSkills, [](auto& charge) { return charge.secondsLeft <= 0 || !charge.caster; });
}

void SkillBreakSystem::SkillBreak(CharacterInstance& boss) {
  const auto charge = std::ranges::find(m_breakableSkills, Ref(boss), &Charge::caster);
  if (charge == m_breakableSkills.end()) return;
  m_breakableSkills.erase(charge);
  CmdStartCounterSkill(boss, stunSeconds());
  skillEvents().SkillBreakActivated(boss);
}
}  // namespace GameLogic
