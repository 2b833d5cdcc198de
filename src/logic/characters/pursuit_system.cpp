#include "logic/characters/pursuit_system.h"

#include <algorithm>

#include "data/characters/bodies.h"
#include "data/config/gameplay.h"
#include "logic/binder.h"
#include "logic/characters/character_instance_data.h"
#include "logic/characters/physics_body.h"
#include "logic/commands/attack.h"
#include "logic/commands/character_control.h"
#include "logic/commands/damage.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/dungeon/queries.h"
#include "logic/player/player.h"

namespace GameLogic {
using namespace App::ConfigGameplay;

namespace {
constexpr float stubbornness = 2;  // so much nearer must another one be before the monster turns to him
constexpr float leash = 2.5f;      // of the pet
constexpr Vector3 besideLeader{1.6f, 0, -0.8f};
constexpr float slowestStart = 0.05f;  // of full speed

void stand(CharacterInstance& character) {
  character.IsInAttackMode = false;
  if (character.Velocity != Vector3{}) CmdSetCharacterVelocityAndFacing(character, {}, character.Facing);
}

Fighter choose(const CharacterInstance& character) {
  const auto nearest = getClosestEnemyCharacter(character), old = character.TargetCharacter;
  if (!character.IsPrimaryPlayerCharacter() || !old || old->IsDead || !nearest) return nearest;
  return DistBetween(character, *old) - DistBetween(character, *nearest) <= stubbornness ? old : nearest;
}

// A pet comes along beside its monster, and shoots only from there.
bool catchesUp(CharacterInstance& pet) {
  const auto leader = activeMonster();
  if (!leader || DistBetween(pet, *leader) <= leash) return false;
  const Vector3 beside = leader->PhysicsBody->object().world().toOutside(besideLeader);
  const Vector3 way = groundDirection(pet.position(), beside);
  pet.IsInAttackMode = false;
  CmdSetCharacterTarget(pet, pet.TargetCharacter, beside);
  CmdSetCharacterVelocityAndFacing(pet, way * std::max(pet.MovementSpeed(), leader->MovementSpeed() * 1.2f),
                                   way);
  return true;
}
}  // namespace

void PursuitSystem::fixedStep() {
  const float time = float(clock().delta);
  m_untilTick -= time;
  const auto run = activeRun();
  if (m_untilTick > 0 || !run || !run->ActiveRoom) return;
  m_untilTick += AI_UPDATE_INTERVAL;
  for (auto& character : everybody()) {
    if (character && !character->IsDead && character->PhysicsBody->isEnabled())
      tick(*character, AI_UPDATE_INTERVAL);
  }
}

void PursuitSystem::tick(CharacterInstance& character, float time) {
  if (!isFighting()) return stand(character);
  if (character.AttackCooldownTimer > 0) character.AttackCooldownTimer -= time;
  const bool isBusy = character.isAttacking() || character.ExternallyControlled.on() || character.Stunned() ||
                      character.IsExecutingSkill;
  if (isBusy) return;
  const auto target = choose(character);
  if (target != character.TargetCharacter) CmdSetCharacterTarget(character, target);
  const bool waits = character.RemainInPlaceOnGuard && character.TargetCharacter &&
                     DistBetween(character, *character.TargetCharacter) > AGGRO_RANGE_IDLE;
  if (!character.TargetCharacter || waits) return stand(character);
  pursue(character);
  if (character.IsPrimaryPlayerCharacter()) tread(character, time);
}

void PursuitSystem::pursue(CharacterInstance& character) {
  if (character.IsPet && catchesUp(character)) return;
  CharacterInstance& target = *character.TargetCharacter;
  const Vector3 ahead = groundDirection(character.position(), target.position());
  const bool shoots = !character.Data()->GetProjectileId().empty();
  const bool arrived = characterWithinAttackDistance(character, target) &&
                       (!shoots || lineOfSightCharacterToCharacter(character, target));
  character.IsInAttackMode = arrived;
  if (arrived) {
    CmdSetCharacterTarget(character, target, character.position());
    CmdSetCharacterVelocityAndFacing(character, {}, ahead);
    if (character.AttackCooldownTimer <= 0 && character.PhysicsBody->rotatedEnoughForMovement()) {
      startAttack(character, target);
    }
    return;
  }
  const float haste = Easing::Apply(character.RunAccelerationTimer.normalizedProgress(),
                                    CHARACTER_FULLSPEED_ACCELERATION_EASING);
  const float speed = character.MovementSpeed() * std::max(haste, slowestStart);
  CmdSetCharacterTarget(character, target, target.position());
  CmdSetCharacterVelocityAndFacing(character, ahead * speed, ahead);
}

// Whoever is under the feet of the monster as they come down, twice in its walk.
void PursuitSystem::tread(CharacterInstance& hero, float time) {
  if (hero.Velocity == Vector3{}) return;
  m_untilStep -= time;
  if (m_untilStep > 0) return;
  m_untilStep = float(data::clipLength(hero.Prefab(), "walk") / 2);
  FootstepHit(hero);
}
}  // namespace GameLogic
