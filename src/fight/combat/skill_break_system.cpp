#include "fight/combat/skill_break_system.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "data/skills/skill_tables.h"
#include "engine/content/check.h"
#include "fight/buffs/buff_system.h"
#include "fight/combat/attack.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill_parts.h"
#include "fight/skills/skill_processor.h"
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
  on(skillEvents().CharacterSkillActivated, &SkillBreakSystem::onSkillUsed);
  on(combatEvents().CharacterConditionChanged, &SkillBreakSystem::onCondition);
  on(combatEvents().SkillStatusEffectStarted, &SkillBreakSystem::onStatusEffect);
  on(combatEvents().CharacterDealtDamage, &SkillBreakSystem::onDealtDamage);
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
  Strike& strike = m_strikes.emplace_back(character);
  for (auto& skill : character->Skills) {
    if (skill->IsOnCooldown()) strike.used.emplace_back(*skill);
  }
}

void SkillBreakSystem::onSkillUsed(const SkillUse& use) {
  constexpr double longest = 1;  // all skills that can interrupt a boss hit it within this time
  if (!activeCharge() || !use.skill || !canInterruptBosses(*use.skill)) return;
  m_counter = use.skill;
  m_counterLeft = longest;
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
    if (!m_counter) charge.secondsLeft -= clock().unscaledDelta;
  }
  std::erase_if(m_breakableSkills, [](auto& charge) {
    return charge.secondsLeft <= 0 || !charge.caster || charge.caster->IsDead;
  });
  std::erase_if(m_strikes, [](auto& strike) { return !strike.boss || strike.boss->IsDead; });
}

bool SkillBreakSystem::canBeInterrupted(const CharacterInstance& boss) const {
  return std::ranges::count(m_breakableSkills, &boss, [](auto& one) { return one.caster.get(); });
}

bool SkillBreakSystem::isHeldBack(const CharacterInstance& boss) const {
  return m_counter && canBeInterrupted(boss);
}

Ref<Skill> SkillBreakSystem::skillToBreakOffFor(const Skill& skill) const {
  const auto user = skill.Caster();
  if (!activeCharge() || !user || skill.IsOnCooldown() || !canInterruptBosses(skill)) return {};
  for (auto& other : user->Skills) {
    const bool runs = user->IsExecutingSkill && other->SkillProcessor.GetActiveAbility(*other);
    if (runs && !canInterruptBosses(*other)) return *other;
  }
  return {};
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

SkillBreakSystem::Strike* SkillBreakSystem::strikeOf(const CharacterInstance& boss, const Skill* skill) {
  if (!skill) return nullptr;
  for (auto& strike : std::views::reverse(m_strikes)) {
    if (strike.boss.get() == &boss && !std::ranges::count(strike.used, skill, &Ref<const Skill>::get))
      return &strike;
  }
  return nullptr;
}

namespace {
// Returns the share of its health that a boss's strong hits leave the active monster at least: as much as the
// boss has left. So nobody loses a fight by them who would have won without them.
double sparedShare(const CharacterInstance& boss) {
  constexpr double least = 0.25;
  return std::max<double>(least, boss.CurrentHpNormalized());
}

// Returns the damage of a boss's ordinary blow on the active monster. Each second, these blows take at least
// the share `strong` of the monster's full health, but they leave enough of it for a charged skill to hurt.
double strongBlow(const CharacterInstance& boss, const CharacterInstance& monster, double damage) {
  constexpr double strong = 0.045, forChargedSkill = 0.15;
  const double all = monster.MaxLife(), spared = all * (sparedShare(boss) + forChargedSkill);
  // Leave out buffs: otherwise, a boss that the player has slowed down would hit harder.
  const double blow = all * strong * attackPeriodWithoutBuffs(boss);
  return std::max(damage, std::min(blow, monster.CurrentHp - spared));
}
}  // namespace

SkillBreakSystem::BossHit SkillBreakSystem::bossHit(const CharacterInstance& source,
                                                    const CharacterInstance& target, const Skill* skill,
                                                    data::DamageType type, double damage) {
  // A charged skill takes at most the share `most` of a monster's full health. Its first hit on the active
  // monster takes at least the share `heavy`, if the monster is healthy enough.
  constexpr double most = 0.3, heavy = 0.25;
  const bool isBlow = !skill && (type == data::DamageType::Melee || type == data::DamageType::Ranged);
  if (isBlow && source.IsBoss && !source.IsBossClone && target.IsPrimaryPlayerCharacter())
    return {strongBlow(source, target, damage)};
  const Strike* strike = target.IsMonster && target.IsPlayerCharacter ? strikeOf(source, skill) : nullptr;
  if (!strike) return {damage};
  const double all = target.MaxLife(), spared = sparedShare(source);
  double left = all * most;
  for (auto& [monster, taken] : strike->hits) {
    if (monster.get() == &target) left -= taken;
  }
  const bool isLeader = target.IsPrimaryPlayerCharacter();
  const bool isFirst = isLeader ? !strike->hasHitLeader : strike->hits.empty();
  if (isLeader && isFirst) damage = std::max(damage, std::min(target.CurrentHp - all * spared, all * heavy));
  return {std::min(damage, std::max(0., left)), isFirst};
}

void SkillBreakSystem::onDealtDamage(const DealtDamage& hit) {
  if (!hit.source || !hit.target->IsMonster || !hit.target->IsPlayerCharacter) return;
  Strike* strike = strikeOf(*hit.source, hit.skill.get());
  if (!strike) return;
  strike->hits.emplace_back(hit.target, hit.amount);
  strike->hasHitLeader |= hit.target->IsPrimaryPlayerCharacter();
}

void SkillBreakSystem::SkillBreak(CharacterInstance& boss) {
  const auto charge = std::ranges::find(m_breakableSkills, Ref(boss), &Charge::caster);
  if (charge == m_breakableSkills.end()) return;
  m_breakableSkills.erase(charge);
  const auto strike = std::ranges::find(m_strikes.rbegin(), m_strikes.rend(), Fighter(boss), &Strike::boss);
  if (strike != m_strikes.rend()) m_strikes.erase(std::next(strike).base());
  CmdStartCounterSkill(boss, stunSeconds());
  skillEvents().SkillBreakActivated(boss);
}
}  // namespace GameLogic
