#include "fight/perks/blows.h"

#include <cmath>

#include "data/config/gameplay.h"
#include "data/enums/perk_type.h"
#include "data/enums/skill_type.h"
#include "engine/system/random.h"
#include "fight/buffs/buff.h"
#include "fight/characters/perks.h"
#include "fight/combat/damage.h"
#include "fight/combat/frenzy_system.h"
#include "fight/dungeon/queries.h"
#include "fight/perks/skills.h"
#include "fight/skills/skill.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::CharacterCondition, data::DamageType, data::PerkType, data::SkillType;

namespace {
bool isMelee(const Blow& blow) {
  return blow.damageType == DamageType::Melee || blow.damageType == DamageType::Cleave;
}
bool isShot(const Blow& blow) { return blow.damageType == DamageType::Ranged; }
bool isSkill(const Blow& blow) { return blow.fromSkill != SkillType::NONE; }
bool isPoison(const Blow& blow) { return blow.damageType == DamageType::Magic && !isSkill(blow); }

bool isInFrenzy() { return player().squad.BerserkActive || Binder::FrenzySystem->isFrenzyActive(); }
bool isPlayerCloneAlive() {
  const auto here = allCharacters();
  return std::ranges::any_of(here, [](auto& one) { return one && !one->IsDead && one->isPlayerClone(); });
}

// A perk that changes damage or armour. The perk's value is multiplied by the result of `share`.
struct Bonus {
  PerkType perk;
  double (*share)(const CharacterInstance& holder, const CharacterInstance& other, const Blow&);
};
using Who = const CharacterInstance&;

constexpr Bonus damageBonuses[] = {
    {PerkType::ElementBonusBoss, [](Who, Who other, const Blow&) -> double { return other.IsBoss; }},
    {PerkType::DamageMultiplierStunned,
     [](Who, Who other, const Blow&) -> double { return other.Stunned(); }},
    {PerkType::DamageMultiplierFrozen,
     [](Who, Who other, const Blow&) -> double { return other.has(CharacterCondition::Freeze); }},
    {PerkType::FrozenDamageBoost,
     [](Who, Who other, const Blow&) -> double { return other.has(CharacterCondition::Freeze); }},
    {PerkType::DamageMultiplierWebbed,
     [](Who, Who other, const Blow&) -> double { return other.has(CharacterCondition::Webbed); }},
    {PerkType::DamageMultiplierFrenzy, [](Who, Who, const Blow&) -> double { return isInFrenzy(); }},
    {PerkType::DamageMultiplierActiveClone,
     [](Who, Who, const Blow&) -> double { return isPlayerCloneAlive(); }},
    {PerkType::PoisonDamageBonus, [](Who, Who, const Blow& blow) -> double { return isPoison(blow); }},
    {PerkType::BerserkersBlood,
     [](Who holder, Who, const Blow&) -> double { return 1 - holder.CurrentHpNormalized(); }},
    {PerkType::Berserk, [](Who, Who, const Blow&) -> double { return 1; }}};

constexpr Bonus armourBonuses[] = {
    {PerkType::ArmorBonusBoss, [](Who, Who other, const Blow&) -> double { return other.IsBoss; }},
    {PerkType::ArmorBonusMelee, [](Who, Who, const Blow& blow) -> double { return isMelee(blow); }},
    {PerkType::ArmorBonusRanged, [](Who, Who, const Blow& blow) -> double { return isShot(blow); }},
    {PerkType::BossResistWeaponDamage, [](Who, Who, const Blow& blow) -> double { return !isSkill(blow); }},
    {PerkType::BossResistSkillDamage, [](Who, Who, const Blow& blow) -> double { return isSkill(blow); }},
    {PerkType::Berserk, [](Who, Who, const Blow&) -> double { return -0.5; }}};

template <size_t Count>
double sumOfBonuses(const Bonus (&bonuses)[Count], Who holder, Who other, const Blow& blow) {
  double all = 0;
  forEachPerk(holder, [&](const PerkInstance& perk) {
    for (auto& bonus : bonuses) {
      if (bonus.perk == perk.Type) all += perk.Modifier * bonus.share(holder, other, blow);
    }
  });
  return all;
}

// Returns by how much perks raise the damage of a chick, the active monster's helper; 0 if `source` is no
// chick.
double damageBonusOfChick(Who source) {
  const auto monster = activeMonster();
  const bool isChick =
      source.IsCritter && source.Character->Id == App::ConfigGameplay::ROOSTER_CRITTER_CHARACTER_ID;
  return isChick && monster
             ? getGenericModifierForPerkType(*monster, PerkType::DamageMultiplierRoosterCritter)
             : 0;
}
}  // namespace

Blow applyPerksToBlow(const CharacterInstance& source, const CharacterInstance& target, Blow blow) {
  constexpr double minArmour = 0.1;
  const SkillType skill = blow.skill ? skillTypeOf(source, *blow.skill) : SkillType::NONE;
  const double critDamage = std::max(1., source.GetStat(data::BaseStat::CritDamage));
  const bool sharper = skill == SkillType::Omnislash && !blow.critted;
  if (sharper &&
      gameRandom().fraction() < getGenericModifierForPerkType(source, PerkType::SkillUpgradeOmnislash3)) {
    blow.critted = true;
    blow.amount *= critDamage;
  }
  if (blow.critted && getPerkInstanceCount(target, PerkType::BossResistCriticalDamage) > 0) {
    blow.critted = false;
    blow.amount /= critDamage;
  }
  const double damage = 1 + sumOfBonuses(damageBonuses, source, target, blow) + damageBonusOfChick(source) +
                        getSkillDamageModifier(source, skill) +
                        getCharacterTypeDamageModifier(source, target.Character->Type);
  const double armour = 1 + sumOfBonuses(armourBonuses, target, source, blow) +
                        getCharacterTypeArmorModifier(target, source.Character->Type);
  blow.amount *= std::max(0., damage) / std::max(minArmour, armour);
  return blow;
}

double dodgeChanceFromPerks(const CharacterInstance* source, const CharacterInstance& target,
                            const Blow& blow) {
  double chance = 0;
  forEachPerk(target, [&](const PerkInstance& perk) {
    switch (perk.Type) {
      case PerkType::Evasion:
      case PerkType::ArmorBlockAll:
      case PerkType::SummonCritterElfArmor: chance += perk.Modifier; break;
      case PerkType::ArmorBlockMelee: chance += isMelee(blow) ? perk.Modifier : 0; break;
      case PerkType::ArmorBlockRanged: chance += isShot(blow) ? perk.Modifier : 0; break;
      case PerkType::BossDodge: {  // with a Modifier of 4, the boss dodges every 4th attack of each enemy
        const int every = int(std::nearbyint(perk.Modifier));
        chance += source && every > 0 && source->AttackSourceCounter % every == 0;
        break;
      }
      default: break;
    }
  });
  for (auto& buff : target.Buffs) chance += buff->FromPerk == PerkType::AuraLowHpDodge ? buff->Modifier : 0;
  return chance;
}
}  // namespace GameLogic
