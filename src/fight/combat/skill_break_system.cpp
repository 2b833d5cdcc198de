#include "fight/combat/skill_break_system.h"

#include <algorithm>
#include <utility>

#include "data/skills/skill_tables.h"
#include "engine/content/check.h"
#include "fight/buffs/buff_system.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill.h"
#include "fight/skills/skill_parts.h"
#include "fight/skills/status_effects.h"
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
  const double left = chargeTime + castTime;
  const auto known = std::ranges::find(m_breakableSkills, character, &Charge::caster);
  if (known == m_breakableSkills.end())
    m_breakableSkills.push_back({character, left, left});
  else  // after a pause, the boss goes on charging the same skill
    *known = {character, std::max(left, known->seconds), left};
  Strike& strike = m_toStrike.emplace_back(character);
  for (auto& skill : character->Skills) {
    if (skill->IsOnCooldown()) strike.used.emplace_back(*skill);
  }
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
  std::erase_if(m_breakableSkills, [](auto& charge) {
    return charge.secondsLeft <= 0 || !charge.caster || charge.caster->IsDead;
  });
  std::erase_if(m_toStrike, [](auto& strike) { return !strike.boss || strike.boss->IsDead; });
}

bool SkillBreakSystem::canInterruptBosses(const Skill& skill) {
  const auto holdsBack = [](const SkillAction& action) {
    return action.statusEffect && action.data.m_type == data::SkillActionType::ApplyCondition &&
           action.statusEffect->Data.HasTag();
  };
  const auto any = [&](const std::vector<SkillFunction>& functions) {
    return std::ranges::any_of(functions, [&](auto& function) {
      return std::ranges::any_of(function.steps,
                                 [&](auto& step) { return std::ranges::any_of(step.actions, holdsBack); });
    });
  };
  return any(skill.parts().sequences) || any(skill.parts().passives);
}

std::optional<double> SkillBreakSystem::leastDamageOfNextHit(const CharacterInstance& source,
                                                             const CharacterInstance& target,
                                                             const Skill* skill) {
  // The hit takes the share `heavy` of the monster's full health. But it leaves at least the share that the
  // boss has left, and `least`: nobody should lose a fight by it who would have won without it.
  constexpr double heavy = 0.35, least = 0.25;
  if (!skill || !source.IsBoss || !target.IsPlayerCharacter) return {};
  const auto isByCharge = [&](const Strike& strike) {
    return strike.boss.get() == &source && !std::ranges::count(strike.used, skill, &Ref<const Skill>::get);
  };
  const auto strike = std::ranges::find_if(m_toStrike, isByCharge);
  if (strike == m_toStrike.end()) return {};
  if (!target.IsPrimaryPlayerCharacter()) {
    if (std::exchange(strike->hasHitHelper, true)) return {};
    return 0;
  }
  std::erase_if(m_toStrike, isByCharge);
  const double all = target.MaxLife(), spared = std::max<double>(least, source.CurrentHpNormalized());
  return std::clamp(target.CurrentHp - all * spared, 0., all * heavy);
}

void SkillBreakSystem::SkillBreak(CharacterInstance& boss) {
  const auto charge = std::ranges::find(m_breakableSkills, Ref(boss), &Charge::caster);
  if (charge == m_breakableSkills.end()) return;
  m_breakableSkills.erase(charge);
  std::erase_if(m_toStrike, [&](auto& strike) { return strike.boss.get() == &boss; });
  CmdStartCounterSkill(boss, stunSeconds());
  skillEvents().SkillBreakActivated(boss);
}
}  // namespace GameLogic
