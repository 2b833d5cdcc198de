#include "fight/commands/character_control.h"

#include "fight/buffs/buff_system.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/damage.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill_system.h"
#include "player/binder.h"
#include "player/profile/player.h"

namespace GameLogic {
namespace {
bool isSamePlace(std::optional<Vector3> a, std::optional<Vector3> b) {
  return a.has_value() == b.has_value() && (!a || distance(*a, *b) < 1e-5f);
}
}  // namespace

void CmdSetCharacterTarget(CharacterInstance& character, Fighter target, std::optional<Vector3> sentTo) {
  if (target && target->IsPet) return;
  const auto oldTarget = character.TargetCharacter;
  if (oldTarget == target && isSamePlace(character.ManualTargetPos, sentTo)) return;
  character.TargetCharacter = target;
  character.ManualTargetPos = sentTo;
  combatEvents().CharacterTargetUpdated(character, oldTarget);
}

void CmdSetCharacterVelocityAndFacing(CharacterInstance& character, Vector3 velocity, Vector3 facing,
                                      std::optional<Vector3> destination) {
  character.Velocity = velocity;
  character.Facing = facing;
  character.Destination = destination;
  combatEvents().CharacterVelocityUpdated(character);
}

void CmdSetCharacterCondition(CharacterInstance& character, data::CharacterCondition condition, bool begins) {
  if (begins) {
    if (condition == data::CharacterCondition::Stun) ++character.StunnedCount;
    CmdInterruptCharacter(character, true);
    CmdSetCharacterVelocityAndFacing(character, {}, character.PhysicsBody->object().forward());
  }
  combatEvents().CharacterConditionChanged(character, condition, begins);
}

void CmdSetCharacterGuardMode(CharacterInstance& character, bool waitsForEnemies) {
  character.RemainInPlaceOnGuard = waitsForEnemies;
}

void CmdStopAttack(CharacterInstance& character) {
  character.AttackRoutine.stop();
  character.AttackRoutine = {};
  combatEvents().CharacterAttackStopped(character);
}

void CmdInterruptCharacter(CharacterInstance& character, bool stopSkills) {
  CmdStopAttack(character);
  character.BlinkRoutine.stop();
  character.BlinkRoutine = {};
  combatEvents().CharacterInterrupted(character, stopSkills);
}

Routine<> CmdPushCharacter(Fighter character, Vector3 pushVelocity, float dragPerSecond) {
  if (!character || character->IsDead || character->isInvulnerable()) co_return;
  const Token thrown = character->ExternallyControlled.hold();
  for (Vector3 velocity = pushVelocity; character && length(velocity) > 1;) {
    CmdSetCharacterVelocityAndFacing(*character, velocity, character->Facing);
    co_await nextFixedStep();
    if (character)
      PhysicsUtil::ApplyDrag(velocity, dragPerSecond, float(character->PhysicsBody->clock().delta));
  }
  if (character) CmdSetCharacterVelocityAndFacing(*character, {}, character->Facing);
}

void CmdStartCounterSkill(CharacterInstance& interruptedBoss, float stunDuration) {
  constexpr double slowSeconds = 0.5, slowScale = 0.1;
  CmdInterruptCharacter(interruptedBoss, true);
  interruptedBoss.IsInAttackMode = false;
  Binder::NewSkillSystem->processor().StopCharacterSkills(interruptedBoss, true);
  Binder::BuffSystem->startBuff(
      interruptedBoss, {.Stuns = true, .HasFixedStunDuration = true, .DurationSeconds = stunDuration});
  if (Binder::TimeSystem && !player().squad.BerserkActive) {
    Binder::TimeSystem->gameplaySlowdownTemp(slowSeconds, slowScale);
  }
}

Routine<> CmdBlinkCharacter(Fighter character, Vector3 target, double waitBefore) {
  const Token blinks = character->ExternallyControlled.hold();
  CmdSetCharacterVelocityAndFacing(*character, {}, character->Facing);
  if (waitBefore > 0) co_await fixedSeconds(waitBefore);
  const Vector3 place = calculateNearestEmptySpot(character->PhysicsBody->scene(), target, {}, 6);
  combatEvents().CharacterPreBlink(character);
  co_await nextFixedStep();
  character->PhysicsBody->object().setPosition(place);
  CmdGainHp(*character, character->MaxLife(), true);
  co_await nextFixedStep();
  combatEvents().CharacterBlinked(character);
}
}  // namespace GameLogic
