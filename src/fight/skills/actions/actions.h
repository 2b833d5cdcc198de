#pragma once
#include <optional>

#include "data/skills/actions.h"
#include "engine/scene/routine.h"
#include "fight/skills/active_ability.h"
#include "fight/skills/skill_parts.h"

// Each type of skill action has a function run(). It is a routine if the next action has to wait for its end.
namespace GameLogic {
// Creates the action's status effect, if it has one. Logs an error if the tables lack an effect that the
// action uses.
void prepareStatusEffect(SkillAction&, Skill&);

// ---- Actions without targets, such as waiting, repeating and changing cooldowns
inline void run(const data::action::Nothing&, ActiveAbility&) {}
inline void run(const data::action::Debug&, ActiveAbility&) {}
Routine<> run(data::action::Wait, Ref<ActiveAbility>);
Routine<> run(data::action::Loop, Ref<ActiveAbility>, Ref<SkillAction>);
Routine<> run(data::action::Chance, Ref<ActiveAbility>, Ref<SkillAction>);
void run(const data::action::DisableSkills&, ActiveAbility&);
void run(const data::action::EnableSkills&, ActiveAbility&);
void run(const data::action::StartCooldown&, ActiveAbility&);
void run(const data::action::IncrementSequence&, ActiveAbility&);
void run(const data::action::ReduceCooldown&, ActiveAbility&);
void run(const data::action::ActivateState&, ActiveAbility&);
Routine<> run(data::action::DisableState, Ref<ActiveAbility>);

// ---- Actions in targets.cpp: choosing the targets of other actions
void run(const data::action::AddTargets&, ActiveAbility&);
void run(const data::action::RemoveTargets&, ActiveAbility&);
void run(const data::action::ClearTargets&, ActiveAbility&);
void run(const data::action::SetTargetPosition&, ActiveAbility&);

// ---- Actions in combat.cpp: damage, healing, status effects
void run(const data::action::DealDamage&, ActiveAbility&);
void run(const data::action::Heal&, ActiveAbility&);
void run(const data::action::DealDamageOverTime&, ActiveAbility&, SkillAction&);
void run(const data::action::ApplyStatusEffect&, ActiveAbility&, SkillAction&);
void run(const data::action::RemoveStatusEffect&, ActiveAbility&);
void run(const data::action::RemoveAllStatModifications&, ActiveAbility&);
void run(const data::action::RemoveAllConditions&, ActiveAbility&);
void run(const data::action::RemoveAllCapabilityRestrictions&, ActiveAbility&);
void run(const data::action::RemoveAllStatusEffects&, ActiveAbility&);

// ---- Actions in movement.cpp: moving the caster or its targets
Routine<> run(data::action::MoveSelf, Ref<ActiveAbility>);
void run(const data::action::MoveTargetsRelativeToPosition&, ActiveAbility&);
void run(const data::action::MoveTargetsRelativeToSource&, ActiveAbility&);

// ---- Actions in presentation.cpp: animations, effects and sounds
void run(const data::action::PlayAnimation&, ActiveAbility&);
void run(const data::action::CreateVfx&, ActiveAbility&);
void run(const data::action::DestroyVfx&, ActiveAbility&);
void run(const data::action::ChangeMaterial&, ActiveAbility&);
void run(const data::action::PlaySfx&, ActiveAbility&);

// ---- Functions for several kinds of actions
// Returns the character that the SourceSelectionType names, such as the caster or the enemy that it killed
// last; null if there is no single one.
Fighter characterAtSource(data::SourceSelectionType, const CharacterInstance& caster);

// Does the action at once, or returns a routine that does it.
template <class Values>
std::optional<Routine<>> begin(const Values& values, ActiveAbility& ability, SkillAction& action) {
  const auto call = [&] {
    if constexpr (requires { run(values, ability, action); }) {
      return run(values, ability, action);
    } else {
      return run(values, ability);
    }
  };
  if constexpr (std::is_void_v<decltype(call())>) {
    call();
    return {};
  } else {
    return call();
  }
}
}  // namespace GameLogic
