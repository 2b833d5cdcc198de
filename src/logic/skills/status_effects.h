#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/skills/effects.h"
#include "logic/characters/fighter.h"
#include "logic/skills/origin.h"

namespace GameLogic {
class Skill;

// What an action of a skill lays on characters for a while: a change of stats, a stun, a silence, an immunity
// or a restriction. The same one lies on all whom the action reaches; by that it is known again.
struct StatusEffect {
  data::SkillEffectData Data;
  data::ActiveStatusEffectType Type{};  // the first thing that it does
  float Value = 0;                      // of the stat that gave it its type
  float Duration = 0;                   // seconds; 0: until somebody ends it
  data::StackType StackType{};
  int StackLimit = 1;
  StatusEffectOriginEnum Origin{};
  Fighter Caster;
  Ref<GameLogic::Skill> Skill;
  std::string SkillId;  // which outlives it

  bool isTag() const { return Data.HasTag() || Data.m_immuneToCategoryId != data::SkillImmunityType::None; }
};

// None if the record changes no stat, stuns nobody and protects from nothing.
std::shared_ptr<StatusEffect> createStatusEffect(const data::SkillEffectData&);

// One status effect on one character.
class ActiveStatusEffect : public Referable {
 public:
  const std::shared_ptr<GameLogic::StatusEffect> StatusEffect;
  const Fighter Target;
  float TimeElapsed = 0;  // since it began, or was renewed

  ActiveStatusEffect(std::shared_ptr<GameLogic::StatusEffect>, Fighter target);
  float TimeRemaining() const { return StatusEffect->Duration - TimeElapsed; }
  float TimeRemainingNormalized() const { return TimeRemaining() / StatusEffect->Duration; }
  bool IsCompleted() const { return StatusEffect->Duration != 0 && TimeRemaining() <= 0; }
};

// Keeps all status effects of the game. Whoever has one also finds it in his own StatusEffects.
class StatusEffectProcessor {
 public:
  void Update(float dt);
  // Refused by whoever is immune to it. What lies on him already adds up, gives way or begins again, as the
  // new one's stack type says.
  void ActivateStatusEffect(std::shared_ptr<StatusEffect>, CharacterInstance& target);
  const std::vector<std::shared_ptr<ActiveStatusEffect>>& GetActiveStatusEffects() const { return m_active; }
  // Changes of stats that he has cast, on whomever they lie; the last one first.
  std::vector<Ref<ActiveStatusEffect>> GetActiveStatModifiers(const CharacterInstance& caster) const;
  bool GetStunExistsOnCaster(const CharacterInstance&) const;  // somebody is stunned by a skill of his

  // ---- ends what somebody has cast, on whomever it lies
  void DeactivateAllStatusEffects(const CharacterInstance& caster);
  void DeactivateStatusEffectType(data::ActiveStatusEffectType, const CharacterInstance& caster);
  void DeactivateAllStatModifications(const CharacterInstance& caster);
  void DeactivateAllConditions(const CharacterInstance& caster);
  void DeactivateAllCapabilityRestrictions(const CharacterInstance& caster);
  // ---- and the rest
  void DeactivateAllStatusEffects();
  void DeactivateAllStatusEffectsTarget(const CharacterInstance& target);
  void deactivateSkillEffectsTarget(const CharacterInstance& target);  // all but those of the squad's perks
  void deactivateStatusEffectsFrom(std::string_view skillId);          // of a perk or a rule, from all

 private:
  template <class Which>
  void end(Which);

  std::vector<std::shared_ptr<ActiveStatusEffect>> m_active;  // the last one at the end
};

// ---- what lies on somebody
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
