#include "fight/combat/damage.h"

#include <algorithm>
#include <cmath>

#include "data/config/app.h"
#include "data/enums/perk_type.h"
#include "data/enums/skill_type.h"
#include "engine/system/random.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/characters/timed_effects.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "fight/perks/blows.h"
#include "fight/skills/status_effects.h"
#include "player/binder.h"
#include "player/characters/character_instance_data.h"

namespace GameLogic {
using data::BaseStat, data::DamageType, data::PerkType, data::SkillType;

namespace {
constexpr double minSplashDamage = 1;
// The smallest radius of splash damage, in metres, for a character with the perk FullSplashDamage.
constexpr float fullSplashRadius = 5;

double buildingDamageOf(const CharacterInstance& character) {
  const auto* data = character.Data();
  return data ? data->GetBuildingDamage(BaseStat::AttackDamage) : 0;
}

// Lets the target try to dodge the blow, and returns whether it did. Skills cannot be dodged.
bool tryToDodge(const Fighter& source, CharacterInstance& target, const Blow& blow) {
  if (blow.fromSkill != SkillType::NONE) return false;
  const double chance =
      target.GetStat(BaseStat::DodgeChance) + dodgeChanceFromPerks(source.get(), target, blow);
  if (chance < gameRandom().fraction()) return false;
  if (getPerkInstanceCount(target, PerkType::CritAfterDodge) > 0)
    target.NextAttackIsGuaranteedCritical = true;
  combatEvents().CharacterDodged(target);
  return true;
}

// Whether a boss is still being introduced. Effects from before its arrival, such as a fire, go on meanwhile.
bool isBossArriving() {
  const GameplayState state = activeRun()->CurrentGameplayState;
  return state == GameplayState::BOSS_START || state == GameplayState::BOSS_FIGHT;
}

bool isProtected(const CharacterInstance& target) {
  const auto room = activeRun()->ActiveRoom;
  return App::ConfigApp::CHEAT_IGNORE_ALL_DAMAGE || isBossArriving() || target.isInvulnerable() ||
         GetHasImmuneTarget(target, data::SkillImmunityType::Damage) || room->numberOfCharactersAlive() == 1;
}

// Returns the blow after armour: an armour factor of 1.5 lets two thirds through.
Blow reducedByArmour(const CharacterInstance& target, Blow blow) {
  blow.amount /= std::max(0.1, GetSummedBuffs(target, BaseStat::SkillArmour).factor());
  return blow;
}

// Whether a boss's skill has just taken a good part of this monster's health. Bosses charge all their skills.
// `before`: the monster's hit points before the blow.
bool isHitBySkillOfBoss(Fighter source, const CharacterInstance& target, const Blow& blow, double before) {
  constexpr double goodPart = 0.08;
  return source && source->IsBoss && blow.skill && target.IsPlayerCharacter &&
         before - target.CurrentHp >= goodPart * target.MaxLife();
}

// Throws the target away from the attacker. If `slows` is true, the attacker's perks of the type
// CritKnockbackSlow also slow the target down for a while.
void knockBack(const CharacterInstance& source, CharacterInstance& target, bool slows) {
  const auto& force = App::ConfigPerks::AtkProcKnockback;
  target.PhysicsBody->start(
      CmdPushCharacter(target, groundDirection(source.position(), target.position()) *
                                   gameRandom().between(force.KnockbackForceMin, force.KnockbackForceMax)));
  if (!slows) return;
  for (auto* perk : CharacterStatModifierUtil::GetPerkInstancesOfType(source, PerkType::CritKnockbackSlow)) {
    Binder::BuffSystem->startOrRefreshBuffFromPerk(target, *perk);
  }
}
}  // namespace

void CmdDealDamageToCharacter(Fighter source, CharacterInstance& target, const Blow& given) {
  if (target.IsDead || (source && source->IsDead) || isProtected(target) || tryToDodge(source, target, given))
    return;
  const Blow blow = reducedByArmour(target, source ? applyPerksToBlow(*source, target, given) : given);
  const bool cheats = App::ConfigApp::CHEAT_ENABLE_INVINCIBILITY && target.IsPlayerCharacter;
  const double amount = blow.amount > 0 && !cheats ? blow.amount : 0;  // NaN and negative damage count as 0
  if (source) source->Hit.add(target, blow.fromSkill);

  // Round only the hit points: the event below reports the exact damage.
  const double before = target.CurrentHp;
  target.CurrentHp = std::max(0., std::nearbyint(target.CurrentHp - amount));
  const bool learns = activeRun()->isTutorialDungeon() && target.IsPrimaryPlayerCharacter();
  if (learns) target.CurrentHp = std::max(1., target.CurrentHp);
  combatEvents().CharacterDealtDamage({.source = source,
                                       .target = target,
                                       .worldPos = target.position(),
                                       .amount = amount,
                                       .lost = before - target.CurrentHp,
                                       .critted = blow.critted,
                                       .damageType = blow.damageType,
                                       .fromSkill = blow.fromSkill,
                                       .skill = blow.skill,
                                       .wasCharged = isHitBySkillOfBoss(source, target, blow, before)});
}

void CmdGainHp(CharacterInstance& character, double amount, bool silent) {
  if (GetHasImmuneTarget(character, data::SkillImmunityType::Heal)) return;
  character.CurrentHp = std::clamp(character.CurrentHp + amount, 0., std::max(0., character.MaxLife()));
  combatEvents().CharacterHpGained(character, amount, silent);
}

void CmdHeal(CharacterInstance& character, double maxAmount, bool silent) {
  // Ignore negative amounts from a skill: they could lower the hit points to 0 without killing the character.
  CmdGainHp(character, std::max(0., maxAmount), silent);
}

Routine<> CmdGainHp(Fighter character, double amount, bool silent, double delay) {
  if (delay > 0) co_await unscaledSeconds(delay);
  if (character) CmdGainHp(*character, amount, silent);
}

namespace DamageUtils {
Blow CalculateMeleeDamage(const CharacterInstance& character, bool forceCrit) {
  Blow blow{.amount = character.DamagePerHit(), .damageType = DamageType::Melee};
  blow.critted = forceCrit || character.GetStat(BaseStat::CritChance) >= gameRandom().fraction();
  if (blow.critted) blow.amount *= character.GetStat(BaseStat::CritDamage);
  return blow;
}

KillCount CleaveOnHit(CharacterInstance& source, Fighter mainTarget, bool knockback, bool isMainHitCrit) {
  const bool hitsAll = getPerkInstanceCount(source, PerkType::FullSplashDamage) > 0;
  const double share = std::max<double>(source.GetStat(BaseStat::SplashDamage), hitsAll);
  if (share <= 0) return 0;
  const double crit = isMainHitCrit ? source.GetStat(BaseStat::CritDamage) : 1;
  const Blow blow{.amount = std::max(minSplashDamage, source.DamagePerHit() * crit * share),
                  .damageType = DamageType::Cleave};
  const bool slows = isMainHitCrit && source.IsPrimaryPlayerCharacter() &&
                     getPerkInstanceCount(source, PerkType::CritKnockbackSlow) > 0;
  int kills = 0;
  const float radius =
      std::max(float(source.GetStat(BaseStat::SplashDamageRadius)), hitsAll ? fullSplashRadius : 0);
  for (auto& other : getEnemiesWithinRadius(source, source.position(), radius)) {
    if (!other || other == mainTarget) continue;
    CmdDealDamageToCharacter(source, *other, blow);
    if (!other || other->IsDead) {
      ++kills;
    } else if (knockback || slows) {
      knockBack(source, *other, slows);
    }
  }
  if (source.IsPlayerCharacter) {
    combatEvents().GroundStruck({.source = source,
                                 .centre = source.position(),
                                 .radius = float(source.GetStat(BaseStat::SplashDamageBuildingRadius)),
                                 .damage = buildingDamageOf(source),
                                 .damageType = DamageType::Cleave});
  }
  return kills;
}

KillCount FootstepHit(CharacterInstance& source) {
  const float radius = float(source.GetStat(BaseStat::FootstepRadius));
  const double share = source.GetStat(BaseStat::FootstepDamage);
  const Blow blow{.amount = std::max(minSplashDamage, source.DamagePerHit() * share),
                  .damageType = DamageType::Footstep};
  int kills = 0;
  for (auto& other : getEnemiesWithinRadius(source, source.position(), radius)) {
    if (!other || other->IsBoss) continue;
    CmdDealDamageToCharacter(source, *other, blow);
    kills += !other || other->IsDead;
  }
  if (source.IsPlayerCharacter) {
    combatEvents().GroundStruck({.source = source,
                                 .centre = source.position(),
                                 .radius = radius,
                                 .damage = buildingDamageOf(source) * share,
                                 .damageType = DamageType::Footstep,
                                 .fallOff = true});
  }
  return kills;
}
}  // namespace DamageUtils
}  // namespace GameLogic
