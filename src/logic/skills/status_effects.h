#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/skills/effects.h"
#include "logic/characters/fighter.h"
#include "logic/skills/origin.h"

namespace GameLogic {
class Skill;

// What an action of a skill does to characters for a while: it changes a stat, stuns, silences, makes immune
// or forbids something. All targets of the action share this object, which is how a repeated effect is
// recognised.
struct StatusEffect {
  data::SkillEffectData Data;
  data::ActiveStatusEffectType Type{};  // the first thing that it changes; the table `kinds` has the order
  float Value = 0;                      // change of the stat that Type names; 0 if it changes none
  float Duration = 0;                   // in seconds; 0: until something ends it
  data::StackType StackType{};
  int StackLimit = 1;
  StatusEffectOriginEnum Origin{};
  Fighter Caster;
  Ref<GameLogic::Skill> Skill;
  std::string SkillId;  // still known after Skill has been destroyed

  bool isTag() const { return Data.HasTag() || Data.m_immuneToCategoryId != data::SkillImmunityType::None; }
};

// Returns null if the record has no lasting effect.
std::shared_ptr<StatusEffect> createStatusEffect(const data::SkillEffectData&);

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

// Holds all status effects of the fight. Each character also has a list of its own, `StatusEffects`.
class StatusEffectProcessor {
 public:
  void Update(float dt);
  // Does nothing if the target is immune. If the target already has the same effect, StackType decides
  // whether the two add up, the new one replaces the old one, or the old one starts again.
  void ActivateStatusEffect(std::shared_ptr<StatusEffect>, CharacterInstance& target);
  const std::vector<std::shared_ptr<ActiveStatusEffect>>& GetActiveStatusEffects() const { return m_active; }
  // Returns the changes of stats that this character has caused, on all targets; the newest first.
  std::vector<Ref<ActiveStatusEffect>> GetActiveStatModifiers(const CharacterInstance& caster) const;
  // Whether a skill of this character stuns anybody now.
  bool GetStunExistsOnCaster(const CharacterInstance&) const;

  // ---- End status effects that a character has caused, on all targets
  void DeactivateAllStatusEffects(const CharacterInstance& caster);
  void DeactivateStatusEffectType(data::ActiveStatusEffectType, const CharacterInstance& caster);
  void DeactivateAllStatModifications(const CharacterInstance& caster);
  void DeactivateAllConditions(const CharacterInstance& caster);
  void DeactivateAllCapabilityRestrictions(const CharacterInstance& caster);
  // ---- End status effects, whoever has caused them
  void DeactivateAllStatusEffects();
  void DeactivateAllStatusEffectsTarget(const CharacterInstance& target);
  // Ends effects of characters' skills on the target, but not those of the squad's perks.
  void deactivateSkillEffectsTarget(const CharacterInstance& target);
  // Ends the effects of this skill on all targets. It is used for perks of the squad and rules of live
  // events.
  void deactivateStatusEffectsFrom(std::string_view skillId);

 private:
  template <class Which>
  void endEffectsWhere(Which);

  std::vector<std::shared_ptr<ActiveStatusEffect>> m_active;  // the newest at the end
};

// ---- Whether a character is under such a status effect now
bool stunnedByStatus(const CharacterInstance&);
bool silencedByStatus(const CharacterInstance&);
bool isImmuneTo(const CharacterInstance&, data::SkillImmunityType);
bool isImmuneTo(const CharacterInstance&, data::ActiveStatusEffectType);
bool isRestricted(const CharacterInstance&, data::ActiveStatusEffectType capability);

constexpr bool isStatModification(data::ActiveStatusEffectType type) {
  using enum data::ActiveStatusEffectType;
  return StatMod_AttackDamage <= type && type <= StatMod_DodgeChance;
}
constexpr bool isCapabilityRestriction(data::ActiveStatusEffectType type) {
  using enum data::ActiveStatusEffectType;
  return DisableSkillInput <= type && type <= DisableMovement;
}
}  // namespace GameLogic
