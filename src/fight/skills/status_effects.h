#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/skills/effects.h"
#include "fight/skills/origin.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class Skill;

// What a skill does to its targets for some time, such as a stun. All targets of an action share one such
// object.
struct StatusEffect {
  data::SkillEffectData Data;
  // What the effect changes. If it changes several things, `Type` names only one of them.
  data::ActiveStatusEffectType Type{};
  float Value = 0;     // how much the effect changes the stat that `Type` names; 0 if `Type` is not a stat
  float Duration = 0;  // seconds; 0: until something ends the effect
  data::StackType StackType{};
  int StackLimit = 1;  // for StackType::Stack: how many times the effect can add up on one target
  StatusEffectOriginEnum Origin{};
  Fighter Caster;
  Ref<GameLogic::Skill> Skill;
  // The id of the skill. It stays when the object `Skill` has been destroyed.
  std::string SkillId;

  bool isCondition() const {
    return Data.HasTag() || Data.m_immuneToCategoryId != data::SkillImmunityType::None;
  }
};

// Creates the status effect that the record describes. Returns null if it describes no lasting effect.
std::shared_ptr<StatusEffect> createStatusEffectIfAny(const data::SkillEffectData&);

// One status effect on one character.
class ActiveStatusEffect : public Referable {
 public:
  const std::shared_ptr<GameLogic::StatusEffect> StatusEffect;
  const Fighter Target;
  float TimeElapsed = 0;  // seconds since the effect began or was renewed

  ActiveStatusEffect(std::shared_ptr<GameLogic::StatusEffect>, Fighter target);
  float TimeRemaining() const { return StatusEffect->Duration - TimeElapsed; }
  float TimeRemainingNormalized() const { return TimeRemaining() / StatusEffect->Duration; }
  bool IsCompleted() const { return StatusEffect->Duration != 0 && TimeRemaining() <= 0; }
};

// Holds all status effects of the fight. Each character also has a list of its own effects, `StatusEffects`.
class StatusEffectProcessor {
 public:
  void Update(float dt);
  // Starts the effect, unless the target is immune. StackType decides whether equal effects add up.
  void ActivateStatusEffect(std::shared_ptr<StatusEffect>, CharacterInstance& target);
  const std::vector<std::shared_ptr<ActiveStatusEffect>>& GetActiveStatusEffects() const { return m_active; }
  // Returns the effects by this character that change a stat, the newest first. Only tests use this yet.
  std::vector<Ref<ActiveStatusEffect>> GetActiveStatModifiers(const CharacterInstance& causedBy) const;
  // Whether a skill of this character stuns somebody now. Only tests use this yet.
  bool GetStunExistsOnCaster(const CharacterInstance& causedBy) const;

  // ---- Ending the status effects that a character has caused, on all targets
  void DeactivateAllStatusEffects(const CharacterInstance& causedBy);
  void DeactivateStatusEffectType(data::ActiveStatusEffectType, const CharacterInstance& causedBy);
  void DeactivateAllStatModifications(const CharacterInstance& causedBy);
  void DeactivateAllConditions(const CharacterInstance& causedBy);
  void DeactivateAllCapabilityRestrictions(const CharacterInstance& causedBy);

  // ---- Ending all status effects, or those of one target or skill
  void DeactivateAllStatusEffects();
  void DeactivateAllStatusEffectsTarget(const CharacterInstance& target);
  // Ends the status effects that this skill has caused, on all targets.
  void deactivateStatusEffectsFrom(std::string_view skillId);

 private:
  template <class Which>
  void endEffectsWhere(Which);

  // The newest effect is at the end.
  std::vector<std::shared_ptr<ActiveStatusEffect>> m_active;
};

// ---- Whether a status effect stuns, silences, protects or restricts the character now
bool GetStunExistsOnTarget(const CharacterInstance&);
bool GetSilenceExistsOnTarget(const CharacterInstance&);
bool GetHasImmuneTarget(const CharacterInstance&, data::SkillImmunityType);
bool GetIsImmuneTarget(const CharacterInstance&, data::ActiveStatusEffectType);
bool GetHasCapabilityRestriction(const CharacterInstance&, data::ActiveStatusEffectType capability);

// ---- Groups of status effect types
constexpr bool IsActiveStatModifiers(data::ActiveStatusEffectType type) {
  using enum data::ActiveStatusEffectType;
  return StatMod_AttackDamage <= type && type <= StatMod_DodgeChance;
}
constexpr bool IsActiveCapabilityRestriction(data::ActiveStatusEffectType type) {
  using enum data::ActiveStatusEffectType;
  return DisableSkillInput <= type && type <= DisableMovement;
}
}  // namespace GameLogic
