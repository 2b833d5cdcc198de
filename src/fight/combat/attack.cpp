#include "fight/combat/attack.h"

#include <cmath>

#include "data/characters/projectiles.h"
#include "data/enums/perk_type.h"
#include "engine/system/random.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/damage.h"
#include "fight/combat/projectile.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"
#include "player/characters/character_instance_data.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::BaseStat, data::PerkType;

namespace {
// Share of its attack period that a pet waits before it shoots. Other characters shoot at once.
constexpr double petAttackDelay = 0.7;
constexpr float chestHeight = 1.5f;  // metres above the ground at which curved shots are aimed
// With the perk CritExplosion, each fifth attack of the active monster is critical.
constexpr int critExplosionRhythm = 5;

// Whether a perk that works only on every n-th attack works on this one. The perk's modifier is n.
bool triggersOnThisAttack(const CharacterInstance& attacker, PerkType perk) {
  const int every = int(std::nearbyint(getGenericModifierForPerkType(attacker, perk)));
  return every > 0 && attacker.AttackSourceCounter % every == 0;
}

bool rollForcedCrit(const CharacterInstance& attacker) {
  if (attacker.NextAttackIsGuaranteedCritical) return true;
  if (attacker.IsPrimaryPlayerCharacter()) {
    return getPerkInstanceCount(attacker, PerkType::CritExplosion) > 0 &&
           attacker.AttackSourceCounter % critExplosionRhythm == 0;
  }
  if (attacker.IsBoss && triggersOnThisAttack(attacker, PerkType::BossCriticalHit)) return true;
  const auto* rule = activeModifier(data::DungeonModifierType::MonsterCanCrit);
  return rule && !attacker.IsPlayerCharacter &&
         gameRandom().fraction() <= (attacker.IsBoss ? rule->BossChance : rule->MinionChance);
}

// Hits the target, and returns how many characters this has killed, including those hit by splash damage.
int hitTargetAndCountKills(CharacterInstance& attacker, CharacterInstance& target, Vector3 contact) {
  const Blow blow = DamageUtils::CalculateMeleeDamage(attacker, rollForcedCrit(attacker));
  const Fighter struck = target;
  combatEvents().CharacterMeleeAttackContact(
      {.source = attacker, .target = target, .contact = contact, .critted = blow.critted});
  CmdDealDamageToCharacter(attacker, target, blow);
  return (!struck || struck->IsDead) + DamageUtils::CleaveOnHit(attacker, struck, false, blow.critted);
}
}  // namespace

float attackPeriodWithoutBuffs(const CharacterInstance& character) {
  const double perSecond =
      character.Data() ? character.Data()->GetPermanentStat(data::BaseStat::AttackSpeed) : 0;
  return perSecond > 0 ? float(1 / perSecond) : 0;
}

bool isHeavyBlow(const CharacterInstance& attacker) {
  constexpr int rhythm = 3;
  const int blows = attacker.AttackSourceCounter;
  return (attacker.IsMonster || attacker.IsBoss) && blows > 0 && blows % rhythm == 0;
}

void recordOpponents(Fighter attacker, Fighter target) {
  if (!attacker || !target) return;
  putLastAndRemoveDead(attacker->AttackedCharacters, target);
  putLastAndRemoveDead(target->AttackedByCharacters, attacker);
}

namespace {
bool canAttack(const CharacterInstance& attacker) {
  const bool isBusy = attacker.isAttacking() || attacker.IsExecutingSkill || attacker.IsExecutingAnimation;
  return !isBusy && !attacker.IsDead && !attacker.Stunned();
}
}  // namespace

void startMeleeAttack(CharacterInstance& attacker, CharacterInstance& target) {
  if (!canAttack(attacker)) return;
  attacker.PhysicsBody->start(attacker.AttackRoutine, CmdAttackMelee(attacker, target));
}
void startRangedAttack(CharacterInstance& attacker, CharacterInstance& target) {
  if (!canAttack(attacker)) return;
  attacker.PhysicsBody->start(attacker.AttackRoutine, CmdAttackRanged(attacker, target.position(), target));
}
void startAttack(CharacterInstance& attacker, CharacterInstance& target) {
  (attacker.UsesRangedAttack() ? startRangedAttack : startMeleeAttack)(attacker, target);
}

Routine<> CmdAttackMelee(Fighter attacker, Fighter target) {
  attacker->resetAttackTimer();
  ++attacker->AttackSourceCounter;
  if (target->IsDead || !characterWithinAttackDistance(*attacker, *target)) co_return;
  combatEvents().CharacterMeleeAttackStarted({.source = attacker, .target = target});
  const Vector3 contact = target->position();
  co_await fixedSeconds(meleeWindUp / attacker->AttacksPerSecond());

  int killCount = 0;
  const bool canStrike = target && attacker->TargetCharacter == target && !target->IsDead &&
                         !attacker->IsExecutingSkill && characterWithinAttackDistance(*attacker, *target);
  if (canStrike) killCount = hitTargetAndCountKills(*attacker, *target, contact);
  if (!attacker) co_return;
  attacker->NextAttackIsGuaranteedCritical = false;
  recordOpponents(attacker, target);
  combatEvents().CharacterMeleeAttackEnded(
      {.source = attacker, .target = target, .contact = contact, .killCount = killCount});
}

Routine<> CmdAttackRanged(Fighter attacker, Vector3 aim, Fighter target) {
  attacker->resetAttackTimer();
  ++attacker->AttackSourceCounter;
  combatEvents().CharacterRangedAttackStarted({.source = attacker, .aim = aim});
  const double period = 1 / attacker->AttacksPerSecond(),
               windUp = attacker->IsPet ? period * petAttackDelay : 0;
  if (windUp > 0) co_await fixedSeconds(windUp);

  data::ProjectileData shot = *tableRow<data::ProjectileDatabase>(attacker->Data()->GetProjectileId());
  shot.m_damagePerHit = attacker->DamagePerHit();
  if (attacker->IsBoss && triggersOnThisAttack(*attacker, PerkType::BossCriticalHit)) {
    shot.m_damagePerHit *= attacker->GetStat(BaseStat::CritDamage);
    shot.m_isCriticalHit = true;
  }
  if (attacker->IsBoss && triggersOnThisAttack(*attacker, PerkType::BossStun)) {
    shot.m_stunDurationSeconds = App::ConfigPerks::SHARED_DATA(PerkType::BossStun).DurationSeconds;
  }
  const Ref<Projectile> projectile = Binder::ProjectilePool->getObject();
  projectile->spawnUsingCurve(*attacker, attacker->projectileOrigin(), {aim.x, chestHeight, aim.z}, shot,
                              target);
  co_await fixedSeconds(period - windUp);
  combatEvents().CharacterRangedAttackEnded({.source = attacker, .aim = aim, .projectile = projectile});
}
}  // namespace GameLogic
