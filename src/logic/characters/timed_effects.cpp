#include "logic/characters/timed_effects.h"

#include "data/characters/limits.h"
#include "data/config/gameplay.h"
#include "engine/content/check.h"
#include "logic/combat/buff.h"
#include "logic/player/player.h"
#include "logic/skills/status_effects.h"
#include "logic/tables/database.h"

namespace GameLogic {
using data::BaseStat, data::BaseStatProperty;

namespace {
const Needed<RowOf<data::DebuffCapData>> playersCaps("player"), enemiesCaps("enemy");

// Buffs name stats as perks do.
BaseStatProperty propertyOf(BaseStat stat) {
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

// Whatever slows somebody down, he still moves and strikes.
double leastOf(BaseStat stat, const data::DebuffCapData* caps) {
  using namespace App::ConfigGameplay;
  const double cap = caps ? caps->cap(stat) : 0;
  if (stat == BaseStat::MovementSpeed)
    return std::max<double>(cap, 1 + BUFFS_MOVEMENT_DEBUFF_TOTAL_MODIFIER_CAP);
  if (stat == BaseStat::AttackSpeed) {
    return std::max<double>(cap, 1 + BUFFS_ATTACKS_PER_SECOND_DEBUFF_TOTAL_MODIFIER_CAP);
  }
  return cap;
}

// Whatever has the same origin adds up.
double sumOf(const CharacterInstance& character, BaseStat stat, StatusEffectOriginEnum origin) {
  std::vector<double> changes;
  for (auto& active : character.StatusEffects) {
    const double change = active->StatusEffect->Data.change(stat);
    if (change != 0 && active->StatusEffect->Origin == origin) changes.push_back(change);
  }
  const auto property = propertyOf(stat);
  if (origin == StatusEffectOriginEnum::PERK && property != BaseStatProperty::UNSPECIFIED) {
    for (auto& buff : character.Buffs) {
      if (buff->changes(property)) changes.push_back(buff->TotalModifier());
    }
  }
  if (changes.empty()) return 1;
  const auto* caps =
      tableRow<data::DebuffCapDatabase>(character.IsPlayerCharacter ? playersCaps : enemiesCaps);
  return data::summedBuffs(changes, leastOf(stat, caps));
}

// A pet is as fast and strong as the monster that it follows lets it be.
double leaderOf(const CharacterInstance& pet, BaseStat stat) {
  if (!pet.IsPet || (stat != BaseStat::MovementSpeed && stat != BaseStat::AttackDamage)) return 0;
  const auto leader = activeMonster();
  return leader && leader.get() != &pet ? leader->GetStat(stat) : 0;
}
}  // namespace

RunningEffects effectsOn(const CharacterInstance& character, BaseStat stat) {
  RunningEffects effects{.leader = leaderOf(character, stat)};
  if (character.Buffs.empty() && character.StatusEffects.empty()) return effects;
  effects.skill = sumOf(character, stat, StatusEffectOriginEnum::SKILL);
  effects.perk = sumOf(character, stat, StatusEffectOriginEnum::PERK);
  effects.berserk = sumOf(character, stat, StatusEffectOriginEnum::BERSERK);
  return effects;
}
}  // namespace GameLogic
