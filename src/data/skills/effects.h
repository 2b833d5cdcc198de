#pragma once
#include "data/enums/characters.h"
#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// The kinds of effects that a skill can have on a character.
ENUM(ActiveStatusEffectType, None, StatMod_AttackDamage, StatMod_AttackSpeed, StatMod_MovementSpeed,
     StatMod_SkillDamage, StatMod_SkillArmour, StatMod_MaxHealth, StatMod_CritChance, StatMod_CritDamage,
     StatMod_SplashDamage, StatMod_SplashArea, StatMod_SoftCurrencyBonusEnemies,
     StatMod_SoftCurrencyBonusBuildings, StatMod_SoftCurrencyBonusProps, StatMod_XpBonus, StatMod_Agro,
     StatMod_FootStepDamage, StatMod_DodgeChance, Condition_Stun, Condition_Silence,
     Condition_Uninterruptible, Condition_Immunity, SingleShot_DealDamage, SingleShot_Heal, SingleShot_Revive,
     SingleShot_Destroy, SingleShot_ReduceCooldown, SingleShot_GainReward, DisableSkillInput,
     DisableSwappingMonsters, DisableChangingMonsters, DisableChangingPets, DisableMovement)

ENUM(SkillImmunityType, None, StatModifier_AttackDamage, StatModifier_AttackSpeed, StatModifier_SplashDamage,
     StatModifier_SplashDamageArea, StatModifier_SoftCurrencyBonusEnemies,
     StatModifier_SoftCurrencyBonusBuildings, StatModifier_SoftCurrencyBonusProps, StatModifier_CritChance,
     StatModifier_CritDamage, StatModifier_SkillDamage, StatModifier_Health, StatModifier_MovementSpeed,
     StatModifier_SkillArmour, StatModifier_GoldBonus, StatModifier_XpBonus, StatModifier_Agro,
     StatModifier_FootStepDamage, StatModifier_DodgeChance, Stun, Silence, Uninterruptible, Damage, Heal, MAX)

// Changes of a character's stats. 0.2 raises a stat by 20 %, but a chance, such as m_dodgeChance, by 0.2.
struct StatModificationEffectData {
  float m_effectAttackDamage = 0, m_effectAttackSpeed = 0;
  float m_effectSplashDamage = 0, m_effectSplashDamageArea = 0;
  float m_effectCritChance = 0, m_effectCritDamage = 0;
  float m_effectSkillDamage = 0, m_effectSkillArmour = 0;
  float m_effectMaxHealth = 0, m_effectMovementSpeed = 0;
  float m_effectSoftCurrencyForDestroyingEnemies = 0;
  float m_effectSoftCurrencyForDestroyingBuildings = 0;
  float m_effectSoftCurrencyForDestroyingProps = 0;
  float m_agro = 0, m_footstepDamage = 0, m_dodgeChance = 0;

  float GetEffectForStat(BaseStat) const;  // returns by how much this effect changes the stat: 0.2 is 20 %
  FIELDS(m_effectAttackDamage, m_effectAttackSpeed, m_effectSplashDamage, m_effectSplashDamageArea,
         m_effectCritChance, m_effectCritDamage, m_effectSkillDamage, m_effectSkillArmour, m_effectMaxHealth,
         m_effectMovementSpeed, m_effectSoftCurrencyForDestroyingEnemies,
         m_effectSoftCurrencyForDestroyingBuildings, m_effectSoftCurrencyForDestroyingProps, m_agro,
         m_footstepDamage, m_dodgeChance)
};

struct TagEffectData {
  bool m_stun = false, m_silence = false;
  SkillImmunityType m_immuneToCategoryId{};
  bool HasTag() const { return m_stun || m_silence; }
  FIELDS(m_stun, m_silence, m_immuneToCategoryId)
};

struct CapabilitiesEffectData {
  bool m_disableSkillInput = false, m_disableSwappingMonsters = false, m_disableChangingMonsters = false,
       m_disableChangingPets = false, m_disableMovement = false;
  FIELDS(m_disableSkillInput, m_disableSwappingMonsters, m_disableChangingMonsters, m_disableChangingPets,
         m_disableMovement)
};

// In these effects, damage is a multiple of the caster's skill damage, and healing is a share of the target's
// full health.
struct SingleShotEffectData {
  float m_dealDamage = 0, m_heal = 0, m_revive = 0, m_destroy = 0, m_reduceCooldownSeconds = 0,
        m_gainReward = 0;
  FIELDS(m_dealDamage, m_heal, m_revive, m_destroy, m_reduceCooldownSeconds, m_gainReward)
};

// What a skill does to a character. Most effects set only the values of one of the base classes.
struct SkillEffectData : StatModificationEffectData,
                         TagEffectData,
                         CapabilitiesEffectData,
                         SingleShotEffectData {
  static constexpr std::string_view table = "Data/DatabaseObjects/SkillEffectDatabase";
  FreeText m_id;
  static constexpr std::string_view words = "m_id";
  void fields(const FieldWalk&);
};
SkillEffectData operator*(SkillEffectData, float strength);
using SkillEffectDatabase = TypedDatabase<SkillEffectData>;

ENUM(StackType, None, Stack, Replace, ReApply)

// A mark that a skill could leave on a character. The table is read, but nothing uses these marks yet.
struct SkillTagData {
  static constexpr std::string_view table = "Data/DatabaseObjects/SkillTagDatabase";
  FreeText m_id;
  float m_duration = 6;
  StackType m_stackType = StackType::Stack;
  int m_stackLimit = 10;
  bool m_isUniqueToSource = false;  // nothing uses this yet
  Sprite m_icon;
  WORDS(m_id)
  FIELDS(m_id, m_duration, m_stackType, m_stackLimit, m_isUniqueToSource, m_icon)
};
using SkillTagDatabase = TypedDatabase<SkillTagData>;
}  // namespace data
