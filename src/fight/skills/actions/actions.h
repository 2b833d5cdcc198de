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
inline void run(const data::SkillAction_Nothing&, ActiveAbility&) {}
inline void run(const data::SkillAction_Debug&, ActiveAbility&) {}
Routine<> run(data::SkillAction_Wait, Ref<ActiveAbility>);
Routine<> run(data::SkillAction_Loop, Ref<ActiveAbility>, Ref<SkillAction>);
Routine<> run(data::SkillAction_Chance, Ref<ActiveAbility>, Ref<SkillAction>);
void run(const data::SkillAction_DisableSkills&, ActiveAbility&);
void run(const data::SkillAction_EnableSkills&, ActiveAbility&);
void run(const data::SkillAction_StartCooldown&, ActiveAbility&);
void run(const data::SkillAction_IncrementSequence&, ActiveAbility&);
void run(const data::SkillAction_ReduceCooldown&, ActiveAbility&);
void run(const data::SkillAction_EnableState&, ActiveAbility&);
Routine<> run(data::SkillAction_DisableState, Ref<ActiveAbility>);

// ---- Actions in targets.cpp: choosing the targets of other actions
void run(const data::SkillAction_AddTargets&, ActiveAbility&);
void run(const data::SkillAction_RemoveTargets&, ActiveAbility&);
void run(const data::SkillAction_ClearTargets&, ActiveAbility&);
void run(const data::SkillAction_SetTargetPosition&, ActiveAbility&);

// ---- Actions in combat.cpp: damage, healing, status effects
void run(const data::SkillAction_DealDamage&, ActiveAbility&);
void run(const data::SkillAction_Heal&, ActiveAbility&);
void run(const data::SkillAction_DealDamageOverTime&, ActiveAbility&, SkillAction&);
void run(const data::SkillAction_ApplyStatusEffect&, ActiveAbility&, SkillAction&);
void run(const data::SkillAction_RemoveStatusEffect&, ActiveAbility&);
void run(const data::SkillAction_RemoveAllStatModifications&, ActiveAbility&);
void run(const data::SkillAction_RemoveAllConditions&, ActiveAbility&);
void run(const data::SkillAction_RemoveAllCapabilityRestrictions&, ActiveAbility&);
void run(const data::SkillAction_RemoveAllStatusEffects&, ActiveAbility&);

// ---- Actions in movement.cpp: moving the caster or its targets
Routine<> run(data::SkillAction_MoveSelf, Ref<ActiveAbility>);
void run(const data::SkillAction_MoveTargetsRelativeToPosition&, ActiveAbility&);
void run(const data::SkillAction_MoveTargetsRelativeToSource&, ActiveAbility&);

// ---- Actions in presentation.cpp: animations, effects and sounds
void run(const data::SkillAction_PlayAnimation&, ActiveAbility&);
void run(const data::SkillAction_CreateVfx&, ActiveAbility&);
void run(const data::SkillAction_DisableVfx&, ActiveAbility&);
void run(const data::SkillAction_ChangeMaterial&, ActiveAbility&);
void run(const data::SkillAction_PlaySfx&, ActiveAbility&);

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
