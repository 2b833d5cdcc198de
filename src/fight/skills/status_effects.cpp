#include "fight/skills/status_effects.h"

#include <algorithm>
#include <array>
#include <ranges>

#include "fight/characters/character_instance.h"
#include "fight/commands/character_control.h"
#include "fight/events/combat_events.h"
#include "fight/skills/skill.h"
#include "player/binder.h"

namespace GameLogic {
using data::ActiveStatusEffectType, data::SkillEffectData, data::SkillImmunityType;
using enum data::ActiveStatusEffectType;

namespace {
struct Kind {
  // Points to the field that says how much an effect of this type changes its stat. Null: the type has no
  // such field.
  float data::StatModificationEffectData::*value;
  ActiveStatusEffectType type;
  SkillImmunityType protection;
};
// Types of status effects. If an effect raises several stats, it gets the type that comes first here.
constexpr std::array kinds = {
    Kind{&SkillEffectData::m_effectAttackDamage, StatMod_AttackDamage,
         SkillImmunityType::StatModifier_AttackDamage},
    Kind{&SkillEffectData::m_effectAttackSpeed, StatMod_AttackSpeed,
         SkillImmunityType::StatModifier_AttackSpeed},
    Kind{&SkillEffectData::m_effectMovementSpeed, StatMod_MovementSpeed,
         SkillImmunityType::StatModifier_MovementSpeed},
    Kind{&SkillEffectData::m_effectSkillDamage, StatMod_SkillDamage,
         SkillImmunityType::StatModifier_SkillDamage},
    Kind{&SkillEffectData::m_effectSkillArmour, StatMod_SkillArmour,
         SkillImmunityType::StatModifier_SkillArmour},
    Kind{&SkillEffectData::m_effectMaxHealth, StatMod_MaxHealth, SkillImmunityType::StatModifier_Health},
    Kind{&SkillEffectData::m_effectCritChance, StatMod_CritChance,
         SkillImmunityType::StatModifier_CritChance},
    Kind{&SkillEffectData::m_effectCritDamage, StatMod_CritDamage,
         SkillImmunityType::StatModifier_CritDamage},
    Kind{&SkillEffectData::m_effectSplashDamage, StatMod_SplashDamage,
         SkillImmunityType::StatModifier_SplashDamage},
    Kind{&SkillEffectData::m_effectSplashDamageArea, StatMod_SplashArea,
         SkillImmunityType::StatModifier_SplashDamageArea},
    Kind{&SkillEffectData::m_effectSoftCurrencyForDestroyingEnemies, StatMod_SoftCurrencyBonusEnemies,
         SkillImmunityType::StatModifier_SoftCurrencyBonusEnemies},
    Kind{&SkillEffectData::m_effectSoftCurrencyForDestroyingBuildings, StatMod_SoftCurrencyBonusBuildings,
         SkillImmunityType::StatModifier_SoftCurrencyBonusBuildings},
    Kind{&SkillEffectData::m_effectSoftCurrencyForDestroyingProps, StatMod_SoftCurrencyBonusProps,
         SkillImmunityType::StatModifier_SoftCurrencyBonusProps},
    Kind{&SkillEffectData::m_agro, StatMod_Agro, SkillImmunityType::StatModifier_Agro},
    Kind{&SkillEffectData::m_footstepDamage, StatMod_FootStepDamage,
         SkillImmunityType::StatModifier_FootStepDamage},
    Kind{&SkillEffectData::m_dodgeChance, StatMod_DodgeChance, SkillImmunityType::StatModifier_DodgeChance},
    Kind{nullptr, StatMod_XpBonus, SkillImmunityType::StatModifier_XpBonus},
    Kind{nullptr, Condition_Stun, SkillImmunityType::Stun},
    Kind{nullptr, Condition_Silence, SkillImmunityType::Silence},
    Kind{nullptr, Condition_Uninterruptible, SkillImmunityType::Uninterruptible},
    Kind{nullptr, SingleShot_DealDamage, SkillImmunityType::Damage},
    Kind{nullptr, SingleShot_Heal, SkillImmunityType::Heal}};

template <class Is>
bool hasEffectWhere(const CharacterInstance& character, Is&& is) {
  return std::ranges::any_of(character.StatusEffects, [&](auto& one) { return is(*one->StatusEffect); });
}

bool isSameSource(const StatusEffect& a, const StatusEffect& b) {
  // All effects of one squad perk have the same source. Effects of a character's skill have the same source
  // only if the same action caused them.
  return &a == &b || (a.Origin != StatusEffectOriginEnum::SKILL && a.Skill && a.Skill == b.Skill);
}

ActiveStatusEffectType imposedCondition(const SkillEffectData& effect) {
  if (effect.m_stun) return Condition_Stun;
  if (effect.m_silence) return Condition_Silence;
  return effect.m_immuneToCategoryId != SkillImmunityType::None ? Condition_Immunity
                                                                : ActiveStatusEffectType::None;
}
}  // namespace

std::shared_ptr<StatusEffect> createStatusEffectIfAny(const SkillEffectData& record) {
  auto effect = std::make_shared<StatusEffect>();
  effect->Data = record;
  for (const bool wantsGain : {true, false}) {
    for (auto& kind : kinds) {
      const float value = kind.value ? record.*kind.value : 0;
      if (value == 0 || (value > 0) != wantsGain) continue;
      effect->Type = kind.type;
      effect->Value = value;
      return effect;
    }
  }
  effect->Type = imposedCondition(record);
  return effect->Type == ActiveStatusEffectType::None ? nullptr : effect;
}

ActiveStatusEffect::ActiveStatusEffect(std::shared_ptr<GameLogic::StatusEffect> effect, Fighter target)
    : StatusEffect(std::move(effect)), Target(target) {}

// ---- StatusEffectProcessor

void StatusEffectProcessor::Update(float dt) {
  for (auto& one : m_active) one->TimeElapsed += dt;
  endEffectsWhere([](auto& one) { return one.IsCompleted(); });
}

void StatusEffectProcessor::ActivateStatusEffect(std::shared_ptr<StatusEffect> effect,
                                                 CharacterInstance& target) {
  if (GetIsImmuneTarget(target, effect->Type)) return;
  // This target's active effects that have the same source as `effect`, the newest first.
  std::vector<std::shared_ptr<ActiveStatusEffect>> same;
  for (size_t i = target.StatusEffects.size(); i-- > 0;) {
    const auto& one = target.StatusEffects[i];
    if (isSameSource(*one->StatusEffect, *effect)) same.push_back(one);
  }
  const bool isFull = effect->StackType == data::StackType::Stack && int(same.size()) >= effect->StackLimit;
  if (!same.empty() && (isFull || effect->StackType == data::StackType::ReApply)) {
    same.front()->TimeElapsed = 0;
    if (effect->Origin != StatusEffectOriginEnum::SKILL)
      combatEvents().SkillStatusEffectStarted(same.front().get(), target);
    return;
  }
  if (effect->StackType == data::StackType::Replace)
    endEffectsWhere(
        [&](auto& one) { return std::ranges::count(same, &one, [](auto& s) { return s.get(); }) > 0; });

  const auto started = std::make_shared<ActiveStatusEffect>(effect, target);
  const bool wasStunned = target.Stunned();
  m_active.push_back(started);
  target.StatusEffects.push_back(started);
  if (effect->Data.m_stun && !wasStunned)
    CmdSetCharacterCondition(target, data::CharacterCondition::Stun, true);
  if (effect->Origin != StatusEffectOriginEnum::UNKNOWN)
    combatEvents().SkillStatusEffectStarted(started.get(), target);
}

template <class Which>
void StatusEffectProcessor::endEffectsWhere(Which which) {
  std::vector<std::shared_ptr<ActiveStatusEffect>> ended;
  std::erase_if(m_active, [&](auto& one) {
    if (one->Target && !which(*one)) return false;
    ended.push_back(one);
    return true;
  });
  for (auto& one : ended) {
    if (!one->Target) continue;
    std::erase(one->Target->StatusEffects, one);
    if (one->StatusEffect->Data.m_stun && !one->Target->Stunned())
      CmdSetCharacterCondition(*one->Target, data::CharacterCondition::Stun, false);
  }
}

void StatusEffectProcessor::DeactivateAllStatusEffects(const CharacterInstance& causedBy) {
  endEffectsWhere([&](auto& one) { return one.StatusEffect->Caster.get() == &causedBy; });
}
void StatusEffectProcessor::DeactivateStatusEffectType(ActiveStatusEffectType type,
                                                       const CharacterInstance& causedBy) {
  endEffectsWhere([&](auto& one) {
    return one.StatusEffect->Caster.get() == &causedBy && one.StatusEffect->Type == type;
  });
}
void StatusEffectProcessor::DeactivateAllStatModifications(const CharacterInstance& causedBy) {
  endEffectsWhere([&](auto& one) {
    return one.StatusEffect->Caster.get() == &causedBy && IsActiveStatModifiers(one.StatusEffect->Type);
  });
}
void StatusEffectProcessor::DeactivateAllConditions(const CharacterInstance& causedBy) {
  endEffectsWhere([&](auto& one) {
    return one.StatusEffect->Caster.get() == &causedBy && one.StatusEffect->isCondition();
  });
}
void StatusEffectProcessor::DeactivateAllCapabilityRestrictions(const CharacterInstance& causedBy) {
  endEffectsWhere([&](auto& one) {
    return one.StatusEffect->Caster.get() == &causedBy &&
           IsActiveCapabilityRestriction(one.StatusEffect->Type);
  });
}
void StatusEffectProcessor::DeactivateAllStatusEffects() {
  endEffectsWhere([](auto&) { return true; });
}
void StatusEffectProcessor::DeactivateAllStatusEffectsTarget(const CharacterInstance& target) {
  endEffectsWhere([&](auto& one) { return one.Target.get() == &target; });
}
void StatusEffectProcessor::deactivateStatusEffectsFrom(std::string_view skillId) {
  endEffectsWhere([&](auto& one) { return one.StatusEffect->SkillId == skillId; });
}

// ---- Which status effects are active

std::vector<Ref<ActiveStatusEffect>> StatusEffectProcessor::GetActiveStatModifiers(
    const CharacterInstance& causedBy) const {
  std::vector<Ref<ActiveStatusEffect>> found;
  for (auto& one : std::views::reverse(m_active)) {
    if (one->StatusEffect->Caster.get() == &causedBy && IsActiveStatModifiers(one->StatusEffect->Type))
      found.emplace_back(one.get());
  }
  return found;
}
bool StatusEffectProcessor::GetStunExistsOnCaster(const CharacterInstance& causedBy) const {
  return std::ranges::any_of(m_active, [&](auto& one) {
    return one->StatusEffect->Caster.get() == &causedBy && one->StatusEffect->Data.m_stun;
  });
}
bool GetStunExistsOnTarget(const CharacterInstance& character) {
  return hasEffectWhere(character, [](auto& effect) { return effect.Data.m_stun; });
}
bool GetSilenceExistsOnTarget(const CharacterInstance& character) {
  return hasEffectWhere(character, [](auto& effect) { return effect.Data.m_silence; });
}
bool GetHasImmuneTarget(const CharacterInstance& character, SkillImmunityType category) {
  if (category == SkillImmunityType::None) return false;
  return hasEffectWhere(character,
                        [&](auto& effect) { return effect.Data.m_immuneToCategoryId == category; });
}
bool GetIsImmuneTarget(const CharacterInstance& character, ActiveStatusEffectType type) {
  const auto kind = std::ranges::find(kinds, type, &Kind::type);
  return kind != kinds.end() && GetHasImmuneTarget(character, kind->protection);
}
bool GetHasCapabilityRestriction(const CharacterInstance& character, ActiveStatusEffectType capability) {
  return hasEffectWhere(character, [&](auto& effect) {
    const SkillEffectData& does = effect.Data;
    switch (capability) {
      case DisableSkillInput: return does.m_disableSkillInput;
      case DisableSwappingMonsters: return does.m_disableSwappingMonsters;
      case DisableChangingMonsters: return does.m_disableChangingMonsters;
      case DisableChangingPets: return does.m_disableChangingPets;
      case DisableMovement: return does.m_disableMovement;
      default: return false;
    }
  });
}
}  // namespace GameLogic
