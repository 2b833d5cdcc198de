#include "fight/characters/timed_effects.h"

#include "data/characters/limits.h"
#include "data/config/gameplay.h"
#include "data/enums/perk_type.h"
#include "engine/content/check.h"
#include "fight/buffs/buff.h"
#include "fight/characters/perks.h"
#include "fight/skills/status_effects.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::BaseStat, data::BaseStatProperty, data::PerkType;

namespace {
const Needed<RowOf<data::DebuffCapData>> playerCaps("player"), enemyCaps("enemy");

// Returns the value of BaseStatProperty for this stat; UNSPECIFIED if there is none. Perks and buffs use this
// enum.
BaseStatProperty perkNameOfStat(BaseStat stat) {
  switch (stat) {
    case BaseStat::MaxHealth: return BaseStatProperty::Life;
    case BaseStat::AttackSpeed: return BaseStatProperty::AttacksPerSecond;
    case BaseStat::AttackRange: return BaseStatProperty::AttackRange;
    case BaseStat::AttackDamage: return BaseStatProperty::DamagePerHit;
    case BaseStat::CritChance: return BaseStatProperty::CriticalHitChancePct;
    case BaseStat::CritDamage: return BaseStatProperty::CriticalHitMultiplier;
    case BaseStat::SplashDamage: return BaseStatProperty::CleaveDamagePct;
    case BaseStat::SplashDamageRadius: return BaseStatProperty::CleaveRange;
    case BaseStat::MovementSpeed: return BaseStatProperty::MovementSpeed;
    case BaseStat::Agro: return BaseStatProperty::Threat;
    case BaseStat::SkillArmour: return BaseStatProperty::UniversalArmorBonus;
    case BaseStat::SkillDamage: return BaseStatProperty::SkillDamage;
    case BaseStat::Experience: return BaseStatProperty::UniversalXpBonus;
    default: return BaseStatProperty::UNSPECIFIED;
  }
}

// The stats of the perks for which the table Data/Config/Perks names none.
struct StatOfPerk {
  PerkType perk;
  BaseStat stat;
};
constexpr StatOfPerk statsOfPerks[] = {{PerkType::AtkBonusAll, BaseStat::AttackDamage},
                                       {PerkType::SkillBonusAll, BaseStat::SkillDamage},
                                       {PerkType::CoinBonusAll, BaseStat::SoftCurrencyForDestroying},
                                       {PerkType::CoinBonusActive, BaseStat::SoftCurrencyForDestroying},
                                       {PerkType::CoreBonusCoins, BaseStat::SoftCurrencyForDestroying},
                                       {PerkType::BossBonusLife, BaseStat::MaxHealth},
                                       {PerkType::BossBonusSpeed, BaseStat::AttackSpeed},
                                       {PerkType::BossBonusDamage, BaseStat::AttackDamage},
                                       {PerkType::BossBonusDamage, BaseStat::SkillDamage},
                                       {PerkType::BossBonusWeaponDamage, BaseStat::AttackDamage},
                                       {PerkType::BossBonusSkillDamage, BaseStat::SkillDamage}};

// Returns by how much perks change the stat: 0.2 is 20 % more. For SkillDamage, the ranks of the skills
// count, too.
double changeByPerks(const CharacterInstance& character, BaseStat stat) {
  const auto property = perkNameOfStat(stat);
  double change = CharacterStatModifierUtil::GetCoreBonusFactor(character, property) - 1;
  if (property != BaseStatProperty::UNSPECIFIED) change += getBaseStatModifier(character, property);
  for (auto& [perk, changes] : statsOfPerks) {
    if (changes == stat) change += getGenericModifierForPerkType(character, perk);
  }
  return change;
}

// Returns the share of the stat that always remains, however many effects of one origin (such as perks) lower
// it.
double minFactor(BaseStat stat, const data::DebuffCapData* caps) {
  using namespace App::ConfigGameplay;
  const double cap = caps ? caps->minDebuffFactor(stat) : 0;
  if (stat == BaseStat::MovementSpeed)
    return std::max<double>(cap, 1 + BUFFS_MOVEMENT_DEBUFF_TOTAL_MODIFIER_CAP);
  if (stat == BaseStat::AttackSpeed) {
    return std::max<double>(cap, 1 + BUFFS_ATTACKS_PER_SECOND_DEBUFF_TOTAL_MODIFIER_CAP);
  }
  return cap;
}

// Returns the factor by which all effects of one origin, such as perks, change the stat. `held` adds the
// lasting change by the character's own perks: 0.2 means 20 % more.
double factorOfOrigin(const CharacterInstance& character, BaseStat stat, StatusEffectOriginEnum origin,
                      double held = 0) {
  std::vector<double> changes;
  if (held != 0) changes.push_back(held);
  for (auto& active : character.StatusEffects) {
    const double change = active->StatusEffect->Data.GetEffectForStat(stat);
    if (change != 0 && active->StatusEffect->Origin == origin) changes.push_back(change);
  }
  const auto property = perkNameOfStat(stat);
  if (origin == StatusEffectOriginEnum::PERK && property != BaseStatProperty::UNSPECIFIED) {
    for (auto& buff : character.Buffs) {
      if (buff->changes(property)) changes.push_back(buff->TotalModifier());
    }
  }
  if (changes.empty()) return 1;
  const auto* caps = tableRow<data::DebuffCapDatabase>(character.IsPlayerCharacter ? playerCaps : enemyCaps);
  return data::combinedBuffFactor(changes, minFactor(stat, caps));
}

// Returns the active monster's value of this stat if the pet's value depends on it, and 0 otherwise.
double statInheritedFromLeader(const CharacterInstance& pet, BaseStat stat) {
  if (!pet.IsPet || (stat != BaseStat::MovementSpeed && stat != BaseStat::AttackDamage)) return 0;
  const auto leader = activeMonster();
  return leader && leader.get() != &pet ? leader->GetStat(stat) : 0;
}
}  // namespace

StatFactors GetSummedBuffs(const CharacterInstance& character, BaseStat stat) {
  StatFactors factors{.leader = statInheritedFromLeader(character, stat)};
  const double held = changeByPerks(character, stat);
  if (character.Buffs.empty() && character.StatusEffects.empty() && held == 0) return factors;
  factors.skill = factorOfOrigin(character, stat, StatusEffectOriginEnum::SKILL);
  factors.perk = factorOfOrigin(character, stat, StatusEffectOriginEnum::PERK, held);
  factors.berserk = factorOfOrigin(character, stat, StatusEffectOriginEnum::BERSERK);
  return factors;
}
}  // namespace GameLogic
