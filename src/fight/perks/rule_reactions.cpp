#include "fight/perks/rule_reactions.h"

#include "data/config/perks.h"
#include "engine/system/random.h"
#include "fight/buffs/buff_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"

namespace GameLogic {
using data::BaseStatProperty, data::DamageType, data::DungeonModifierType;

void strengthenByRunRulesAfterSkill(CharacterInstance& monster) {
  using enum DungeonModifierType;
  for (const auto& [type, stat] :
       {std::pair(HeroPostSkillIncreasedAttackDamage, BaseStatProperty::DamagePerHit),
        std::pair(HeroPostSkillIncreasedSkillDamage, BaseStatProperty::SkillDamage)}) {
    if (const auto* rule = activeModifier(type)) Binder::BuffSystem->startBuff(monster, buffOf(*rule, stat));
  }
}

void weakenByRunRulesAfterHit(CharacterInstance& hitMonster, CharacterInstance& attacker) {
  using enum DungeonModifierType;
  for (const auto type : {MonsterStun, MonsterFreeze, MonsterPoison}) {
    const auto* rule = activeModifier(type);
    if (!rule || gameRandom().fraction() > (attacker.IsBoss ? rule->BossChance : rule->MinionChance))
      continue;
    BuffEffect effect{
        .Source = rule,
        .DurationSeconds = attacker.IsBoss ? rule->BossBuffDurationSeconds : rule->MinionBuffDurationSeconds};
    effect.Stuns = type == MonsterStun;
    effect.Poisons = type == MonsterPoison;
    effect.Freezes = type == MonsterFreeze;
    if (effect.Poisons) effect.DamagePerSecond = attacker.DamagePerHit() * rule->Modifier;
    if (effect.Freezes) {
      effect.BaseStat1 = BaseStatProperty::AttacksPerSecond;
      effect.BaseStat2 = BaseStatProperty::MovementSpeed;
      effect.Modifier = App::ConfigPerks::GlobalFrostEffect.SpeedModifier;
    }
    Binder::BuffSystem->startBuff(hitMonster, effect);
  }
}

double deflectedShareByRunRules(DamageType type) {
  const bool isWeapon =
      type == DamageType::Melee || type == DamageType::Cleave || type == DamageType::Footstep;
  const auto* rule = isWeapon                    ? activeModifier(DungeonModifierType::MonsterWeaponDeflect)
                     : type == DamageType::Magic ? activeModifier(DungeonModifierType::MonsterSkillDeflect)
                                                 : nullptr;
  return rule ? rule->Modifier : 0;
}
}  // namespace GameLogic
