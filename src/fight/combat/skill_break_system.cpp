#include "fight/combat/skill_break_system.h"

#include <algorithm>

#include "data/enums/feature_type.h"
#include "data/skills/skill_tables.h"
#include "engine/content/check.h"
#include "fight/buffs/buff_system.h"
#include "fight/combat/boss_fight_rules.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill_parts.h"
#include "fight/skills/skill_processor.h"
#include "fight/skills/status_effects.h"
#include "fight/squad/squad_perk_system.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
const Needed<RowOf<data::PerkSkillData>> breakPerk("deny_skill_crit_boost");

// Seconds that a boss waits for the hit of a skill. All skills that can stun or silence it hit within this
// time.
constexpr double longestWait = 1;
// Seconds after which all other skills interrupt the boss. Their animations begin to act then.
constexpr double actsAfter = 0.5;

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

// Whether the player can use one of the monster's skills now.
bool hasSkillReady(const CharacterInstance& monster) {
  for (size_t slot = 0; slot < monster.Skills.size(); ++slot) {
    const bool isUnlocked =
        !Binder::FeatureLocker || Binder::FeatureLocker->IsFeatureUnlocked(data::skillFeature(slot));
    if (isUnlocked && !monster.Skills[slot]->IsOnCooldown()) return true;
  }
  return false;
}
}  // namespace

void SkillBreakSystem::enabled() {
  on(skillEvents().CharacterSkillChargeUpStarted, &SkillBreakSystem::onChargeUp);
  on(skillEvents().CharacterSkillActivated, &SkillBreakSystem::onSkillUsed);
  on(combatEvents().PlayerActiveCharacterSwitched, &SkillBreakSystem::onMonsterChanged);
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
}

void SkillBreakSystem::onSkillUsed(const SkillExecutionStats& use) {
  if (!activeCharge() || !use.skill) return;
  m_counter = use.skill;
  m_counterLeft = longestWait;
}

void SkillBreakSystem::onMonsterChanged(Fighter) {
  for (auto& charge : m_breakableSkills) charge.hasNewcomer = true;
}

void SkillBreakSystem::onCondition(Fighter character, data::CharacterCondition condition, bool state) {
  if (state && condition == data::CharacterCondition::Stun) SkillBreak(*character);
}

void SkillBreakSystem::onStatusEffect(Ref<ActiveStatusEffect>, Fighter target) {
  if (target->Silenced() || target->Stunned()) SkillBreak(*target);
}

void SkillBreakSystem::update() {
  if (!isFighting() || (Binder::TimeSystem && Binder::TimeSystem->paused())) return;
  m_counterLeft -= clock().delta;
  const auto user = m_counter ? m_counter->Caster() : nullptr;
  if (m_counterLeft <= 0 || !user || !user->IsExecutingSkill ||
      !m_counter->SkillProcessor.GetActiveAbility(*m_counter))
    m_counter = {};
  for (auto& charge : m_breakableSkills) {
    if (!m_counter) (charge.waits() ? charge.waitsForNewcomer : charge.secondsLeft) -= clock().unscaledDelta;
  }
  std::erase_if(m_breakableSkills, [](auto& charge) {
    return charge.secondsLeft <= 0 || !charge.caster || charge.caster->IsDead;
  });
  if (m_counter && !canStunBosses(*m_counter) && m_counterLeft <= longestWait - actsAfter) {
    m_counter = {};
    while (const Charge* charge = activeCharge()) SkillBreak(*charge->caster);
  }
}

const SkillBreakSystem::Charge* SkillBreakSystem::activeCharge() const {
  // A boss can disappear while the fight waits. Its charge stays in the list until the next update().
  for (auto charge = m_breakableSkills.rbegin(); charge != m_breakableSkills.rend(); ++charge) {
    if (charge->caster) return &*charge;
  }
  return nullptr;
}

bool SkillBreakSystem::CanBossBeInteruppted(const CharacterInstance& boss) const {
  return std::ranges::count(m_breakableSkills, &boss, [](auto& one) { return one.caster.get(); });
}

bool SkillBreakSystem::isHeldBack(const CharacterInstance& boss) const {
  const auto charge = std::ranges::find(m_breakableSkills, Ref(boss), &Charge::caster);
  return charge != m_breakableSkills.end() && (m_counter || charge->waits());
}

Fighter SkillBreakSystem::substituteForCharge() const {
  const auto canAnswer = [](const Fighter& one) {
    return one && !one->IsDead && !one->IsExecutingSkill && hasSkillReady(*one);
  };
  const Squad& squad = player().squad;
  const Charge* charge = activeCharge();
  if (!charge || isHeldBack(*charge->caster) || canAnswer(squad.ActiveCharacter())) return {};
  const auto found = std::ranges::find_if(squad.CharacterInstances,
                                          [&](auto& one) { return canEnter(one) && canAnswer(one); });
  return found == squad.CharacterInstances.end() ? Fighter() : *found;
}

bool SkillBreakSystem::canStunBosses(const Skill& skill) {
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

void SkillBreakSystem::SkillBreak(CharacterInstance& boss) {
  const auto charge = std::ranges::find(m_breakableSkills, Ref(boss), &Charge::caster);
  if (charge == m_breakableSkills.end()) return;
  m_breakableSkills.erase(charge);
  CmdStartCounterSkill(boss, stunSeconds());
  skillEvents().SkillBreakActivated(boss);
}
}  // namespace GameLogic
