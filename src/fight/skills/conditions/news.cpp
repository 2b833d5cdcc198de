#include "engine/system/log.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/projectile.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/conditions/conditions.h"
#include "fight/skills/skill.h"

namespace GameLogic {
using data::DamageType;

namespace {
template <class E, class F>
void listenTo(SkillCondition& condition, E& event, F&& listener) {
  condition.subscriptions.push_back(event.connect(std::forward<F>(listener)));
}

// Whether the caster has dealt this blow, and the condition counts blows of this type.
bool isCountedBlow(const data::SkillCondition_Hits& wanted, const DealtDamage& blow, SkillCondition& now) {
  const auto caster = now.caster();
  if (!caster || !(blow.source == caster)) return false;
  switch (blow.damageType) {
    case DamageType::Magic: {
      // Poison, for example, is magic damage without a skill. Conditions that count only skills ignore it.
      if (!blow.skill) return wanted.skills && (wanted.normal || wanted.footsteps);
      const bool isThis = blow.skill.get() == &now.skill;
      return wanted.skills && !(blow.skill && wanted.onlyThisSkill && !isThis) &&
             !(isThis && wanted.notThisSkill);
    }
    case DamageType::Melee:
    case DamageType::Ranged: return wanted.normal;
    case DamageType::Footstep: return wanted.footsteps;
    default: return !wanted.skills || wanted.normal || wanted.footsteps;
  }
}

bool logNotImplemented(std::string_view what, bool answer) {
  logError("Not implemented :" + std::string(what));
  return answer;
}
}  // namespace

void listenToFight(const data::SkillCondition_Damaged&, SkillCondition& now) {
  const auto look = [&now](const CharacterInstance& caster) {
    now.healthBefore = now.healthNow;
    now.healthNow = caster.CurrentHp;
  };
  listenTo(now, combatEvents().CharacterMeleeAttackEnded, [&now, look](const MeleeAttack& attack) {
    const auto caster = now.caster();
    if (caster && attack.target == caster && !(attack.source == caster)) look(*caster);
  });
  listenTo(now, combatEvents().ProjectileCollided, [&now, look](Ref<Projectile> shot, Ref<Collider> hit) {
    const auto caster = now.caster();
    if (!caster || !shot || !hit || shot->OwningCharacter == caster) return;
    if (&hit->object() == &caster->PhysicsBody->object()) look(*caster);
  });
}
// Whether the caster had less health after the last melee attack or shot that hit it than after the one
// before.
bool holds(const data::SkillCondition_Damaged&, SkillCondition& now, ActiveAbility*) {
  return now.healthBefore > now.healthNow;
}

// ---- Hits and kills by the caster

void listenToFight(const data::SkillCondition_EnemyKilled& wanted, SkillCondition& now) {
  listenTo(now, combatEvents().CharacterDealtDamage, [&now, &wanted](const DealtDamage& blow) {
    if (blow.target && blow.target->CurrentHp <= 0 && blow.amount > 0 && isCountedBlow(wanted, blow, now))
      ++now.count;
  });
}
bool holds(const data::SkillCondition_EnemyKilled&, SkillCondition& now, ActiveAbility*) {
  return now.count > 0;
}

void listenToFight(const data::SkillCondition_AttackHit& wanted, SkillCondition& now) {
  listenTo(now, combatEvents().CharacterDealtDamage, [&now, &wanted](const DealtDamage& blow) {
    const bool isBlow = blow.skill || blow.damageType != DamageType::Magic;
    if (isBlow && isCountedBlow(wanted, blow, now)) ++now.count;
  });
}
bool holds(const data::SkillCondition_AttackHit&, SkillCondition& now, ActiveAbility*) {
  return now.count > 0;
}

// ---- Destroyed houses, used skills and other events of the fight

void listenToFight(const data::SkillCondition_BuildingKilled&, SkillCondition& now) {
  listenTo(now, combatEvents().BuildingDestroyed, [&now](Ref<SceneObject>) { ++now.count; });
}
bool holds(const data::SkillCondition_BuildingKilled&, SkillCondition& now, ActiveAbility*) {
  return now.count > 0;
}

void listenToFight(const data::SkillCondition_SkillUsed& wanted, SkillCondition& now) {
  listenTo(now, skillEvents().CharacterSkillActivated, [&now, &wanted](const SkillExecutionStats& use) {
    if (use.character && use.character == now.caster() && includesSlot(wanted.skills, use.SkillID))
      ++now.count;
  });
}
bool holds(const data::SkillCondition_SkillUsed&, SkillCondition& now, ActiveAbility*) {
  return now.count > 0;
}

void listenToFight(const data::SkillCondition_MonsterSwapped&, SkillCondition& now) {
  listenTo(now, combatEvents().PlayerActiveCharacterSwitched, [&now](Fighter) { ++now.count; });
}
bool holds(const data::SkillCondition_MonsterSwapped&, SkillCondition& now, ActiveAbility*) {
  return now.count > 0;
}

void listenToFight(const data::SkillCondition_SkillBreak&, SkillCondition& now) {
  listenTo(now, skillEvents().SkillBreakActivated, [&now](Fighter) { ++now.count; });
}
// Whether a boss's skill was interrupted. Always false if `ability` is set: then the skill with this
// condition is already running.
bool holds(const data::SkillCondition_SkillBreak&, SkillCondition& now, ActiveAbility* ability) {
  return !ability && now.count > 0;
}

// ---- Conditions that are not implemented: they log an error, so no skill should use them

bool holds(const data::SkillCondition_Healed&, SkillCondition&, ActiveAbility*) {
  return logNotImplemented("SkillCondition_Healed ", true);
}
bool holds(const data::SkillCondition_Expired&, SkillCondition&, ActiveAbility*) {
  return logNotImplemented("SkillCondition_Expired ", false);
}
bool holds(const data::SkillCondition_Killed&, SkillCondition&, ActiveAbility*) {
  return logNotImplemented(" SkillCondition_Killed ", false);
}
}  // namespace GameLogic
