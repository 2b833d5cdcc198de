#pragma once
#include <variant>

#include "data/enums/dungeon.h"
#include "data/enums/skill_animation_type.h"
#include "data/looks/sounds.h"
#include "data/skills/effects.h"
#include "data/skills/selection.h"
#include "data/tables/how_many.h"
#include "engine/fields/demands.h"

namespace data {
// All types of actions that skills can have. Some types have no code yet, so content must not use them.
ENUM(SkillActionType, None, Wait, Loop, Chance, LoopTargets, LoopContextTargets, DisableSkills = 100,
     EnableSkills, StartCooldown, IncrementSequence, ReduceCooldown, ActivateState = 200, DisableState,
     MoveSelf = 300, MoveTargetsRelativeToPosition, MoveTargetsRelativeToSource, DealDamage = 400, Heal,
     DealDamageOverTime, ApplyStatModification = 450, RemoveStatModification, RemoveAllStatModifications,
     ApplyCondition, RemoveCondition, RemoveAllConditions, ApplyCapabilityRestriction,
     RemoveCapabilityRestriction, RemoveAllCapabilityRestrictions, ApplyCategoryImmunity,
     RemoveCategoryImmunity, RemoveAllCategoryImmunity, RemoveAllStatusEffects, ApplyTag, RemoveTag,
     RemoveAllTags, SummonMinion = 500, SummonProjectile, PlayAnimation = 600, CreateVfx = 700, DestroyVfx,
     PropKnockBack, ChangeMaterial, AddTargets = 800, RemoveTargets, ClearTargets, SetTargetPosition,
     BonusGold = 900, DestroySelf, Debug, PlaySfx = 1000)

// Despite its name, this says which of a character's three skills are meant. One value can name several
// skills.
ENUM(CooldownReductionType, Skill0 = 2, Skill1 = 4, Skill2 = 8)
constexpr bool includesSlot(CooldownReductionType skills, int slot) {
  return int(skills) & (int(CooldownReductionType::Skill0) << slot);
}
ENUM(MovementType, None, Blink, Jump, Dash, Pull, Push)

// Structs for the types of actions, with their values. The type of the struct decides which code runs.
struct SkillAction_NoValues {
  FIELDS()
};
struct SkillAction_Nothing : SkillAction_NoValues {};
struct SkillAction_DisableSkills : SkillAction_NoValues {};
struct SkillAction_EnableSkills : SkillAction_NoValues {};
struct SkillAction_StartCooldown : SkillAction_NoValues {};
struct SkillAction_IncrementSequence : SkillAction_NoValues {};
struct SkillAction_Wait {
  float seconds = 0;
  FIELDS(seconds)
};
struct SkillAction_Loop {
  SmallCount count;
  FIELDS(count)
};
struct SkillAction_Chance {
  Share chance;  // despite its name, the probability that the nested actions do not run
  FIELDS(chance)
};
struct SkillAction_ReduceCooldown {
  CooldownReductionType skills = CooldownReductionType::Skill0;
  Share share;  // share of the whole cooldown that the action takes off
  FIELDS(skills, share)
};
struct SkillAction_State {
  FreeText state;     // id of a state in the skill's m_states
  float seconds = 0;  // DisableState only: seconds from switching the state off to the next action
  FIELDS(state, seconds)
};
struct SkillAction_EnableState : SkillAction_State {};
struct SkillAction_DisableState : SkillAction_State {};
struct SkillAction_MoveSelf {
  CardinalDirectionType direction{};
  // Speed in metres a second with which the caster starts to move. Large casters move faster. A `direct` run
  // to a target does not use it.
  float amount = 0;
  float drag = 0;           // how quickly the caster slows down; a higher value stops it sooner
  bool autoTarget = false;  // runs towards a target within `range`, if there is one
  TargetSelectionPatternType pattern{};
  TargetSelectionType who = TargetSelectionType::Enemies;
  // Only with `autoTarget`: whether the caster runs all the way to where the target stood at the start, in at
  // most `seconds`. Otherwise, it only runs in that direction.
  bool direct = false;
  float range = 6;
  float seconds = 0;
  FIELDS(direction, amount, drag, autoTarget, pattern, who, direct, range, seconds)
};
struct SkillAction_MoveTargets {
  TargetGroupType group{};
  // Only MoveTargetsRelativeToPosition reads this. With `Pull`, distant targets are pulled harder than near
  // ones, and `amount` is ignored.
  MovementType movement{};
  // Speed in metres a second at which the targets are pushed away. Below 0, they are pulled closer.
  float amount = 0;
  float drag = 0;
  FIELDS(group, movement, amount, drag)
};
struct SkillAction_MoveTargetsRelativeToPosition : SkillAction_MoveTargets {};
struct SkillAction_MoveTargetsRelativeToSource : SkillAction_MoveTargets {};
struct SkillAction_SingleShot {
  RowOf<SkillEffectData> effect;
  float strength = 1;  // factor for the effect's damage or healing
  TargetGroupType group{};
  FIELDS(effect, strength, group)
};
struct SkillAction_DealDamage : SkillAction_SingleShot {};
struct SkillAction_Heal : SkillAction_SingleShot {};
struct SkillAction_DealDamageOverTime : SkillAction_SingleShot {
  float seconds = 0;  // how long the damage lasts
  float every = 0;    // seconds between two hits
  FIELDS_OF(SkillAction_SingleShot, seconds, every)
};
struct SkillAction_ApplyStatusEffect {
  RowOf<SkillEffectData> effect;
  float strength = 1;  // factor for every float value in the table row `effect`
  // For ApplyCategoryImmunity, which needs no `effect`: the category of effects to which the target becomes
  // immune.
  SkillImmunityType category{};
  TargetGroupType group{};
  float duration = 0;
  StackType stack = StackType::Stack;
  int limit = 0;
  FIELDS(effect, strength, category, group, duration, stack, limit)
};
struct SkillAction_RemoveStatusEffects {
  TargetGroupType group{};  // the characters that have caused the effects, not those that have them
  FIELDS(group)
};
// Ends the status effects of one type that characters of `group` have caused, no matter who has them.
struct SkillAction_RemoveStatusEffect : SkillAction_RemoveStatusEffects {
  ActiveStatusEffectType type{};
  FIELDS_OF(SkillAction_RemoveStatusEffects, type)
};
// Ends all changes of stats that characters of `group` have caused, no matter whose stats they change.
struct SkillAction_RemoveAllStatModifications : SkillAction_RemoveStatusEffects {};
// Ends all conditions, such as a stun, that characters of `group` have caused, no matter who has them.
struct SkillAction_RemoveAllConditions : SkillAction_RemoveStatusEffects {};
// Ends all restrictions, such as DisableMovement, that characters of `group` have caused, no matter who has
// them.
struct SkillAction_RemoveAllCapabilityRestrictions : SkillAction_RemoveStatusEffects {};
// Ends all status effects that characters of `group` have caused, no matter who has them.
struct SkillAction_RemoveAllStatusEffects : SkillAction_RemoveStatusEffects {};
struct SkillAction_PlayAnimation {
  SkillAnimationType animation{};
  FIELDS(animation)
};
struct SkillAction_CreateVfx {
  FreeText effect;  // m_id of an effect in the skill's m_visualEffects
  Vector3 offset;
  bool onTargets = false;  // true: one effect on each character of `group`; false: one at the character `on`
  TargetGroupType group{};
  SourceSelectionType on{};
  bool outro = false;  // lets the running `effect` end softly, in place of starting it
  // True: starts the second effect, m_triggeredEffect, but only while the first one, m_effect, is playing.
  bool triggered = false;
  // m_id of one of the skill's m_states. The effect lasts as long as that state's m_duration.
  FreeText state;
  float scale = 1;
  float duration = 0;
  bool endsWithTarget = false;
  int prepared = 1;
  FIELDS(effect, offset, onTargets, group, on, outro, triggered, state, scale, duration, endsWithTarget,
         prepared)
};
struct SkillAction_DisableVfx {
  FreeText effect;
  bool atOnce = false;
  FIELDS(effect, atOnce)
};
struct SkillAction_ChangeMaterial {
  FreeText property;
  int value = 0, before = 0;
  FIELDS(property, value, before)
};
struct SkillAction_AddTargets : TargetArea {
  TargetGroupType group{};
  TargetSelectionType who = TargetSelectionType::Enemies;
  int limit = 0;  // how many characters the group can have; 0: no limit
  TargetSelectionPatternType pattern{};
  TargetExclusionsType exclude{};
  SourceSelectionType around{};
  TargetGroupType aroundGroup{};
  bool noBosses = false;
  FIELDS_OF(TargetArea, group, who, limit, pattern, exclude, around, aroundGroup, noBosses)
};
struct SkillAction_RemoveTargets : SkillAction_AddTargets {};
struct SkillAction_ClearTargets {
  TargetGroupType group{};
  FIELDS(group)
};
struct SkillAction_SetTargetPosition {
  Vector3 offset;
  SourceSelectionType around{};
  TargetGroupType aroundGroup{};
  FIELDS(offset, around, aroundGroup)
};
struct SkillAction_PlaySfx {
  SoundKey sound;
  FIELDS(sound)
};
struct SkillAction_Debug {
  FreeText message;
  FIELDS(message)
};

// One action of a skill. Skill trees refer to it by its m_id.
struct SkillActionData {
  using Values = std::variant<
      SkillAction_Nothing, SkillAction_DisableSkills, SkillAction_EnableSkills, SkillAction_StartCooldown,
      SkillAction_IncrementSequence, SkillAction_Wait, SkillAction_Loop, SkillAction_Chance,
      SkillAction_ReduceCooldown, SkillAction_EnableState, SkillAction_DisableState, SkillAction_MoveSelf,
      SkillAction_MoveTargetsRelativeToPosition, SkillAction_MoveTargetsRelativeToSource,
      SkillAction_DealDamage, SkillAction_Heal, SkillAction_DealDamageOverTime, SkillAction_ApplyStatusEffect,
      SkillAction_RemoveStatusEffect, SkillAction_RemoveAllStatModifications, SkillAction_RemoveAllConditions,
      SkillAction_RemoveAllCapabilityRestrictions, SkillAction_RemoveAllStatusEffects,
      SkillAction_PlayAnimation, SkillAction_CreateVfx, SkillAction_DisableVfx, SkillAction_ChangeMaterial,
      SkillAction_AddTargets, SkillAction_RemoveTargets, SkillAction_ClearTargets,
      SkillAction_SetTargetPosition, SkillAction_PlaySfx, SkillAction_Debug>;
  SkillActionType m_type{};
  FreeText m_id;
  bool m_isEnabled = true;
  // The values of this action, always of the type that belongs to m_type.
  Values m_values;
  std::vector<SkillActionData> m_nestedActions;  // actions inside a Loop or Chance

  static constexpr std::string_view words = "m_type, m_id", lines = "m_nestedActions";
  void fields(const FieldWalk&);
  void checkContent() const;
};
}  // namespace data
