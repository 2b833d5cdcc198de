#include "ai/pursuit.h"

#include <algorithm>

#include "data/config/gameplay.h"
#include "engine/space/space.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/queries.h"

namespace AiView {
using namespace GameLogic;

namespace {
// Returns the share of its full speed that the character has reached since it started to run.
float shareOfFullSpeed(const CharacterInstance& character) {
  // Above 0: RunAccelerationTimer runs only while a character moves, so a character at speed 0 would never
  // start.
  constexpr float slowestStart = 0.05f;
  return std::max(slowestStart, Easing::Apply(character.RunAccelerationTimer.normalizedProgress(),
                                              App::ConfigGameplay::CHARACTER_FULLSPEED_ACCELERATION_EASING));
}
}  // namespace

void PursuitAiBehaviour::update(float) {
  CharacterInstance& character = *Character;
  const Fighter target = character.TargetCharacter;
  if (!target && !character.ManualTargetPos) {
    if (character.Velocity != Vector3{} && !character.Stunned())
      CmdSetCharacterVelocityAndFacing(character, {}, character.Facing);
    return;
  }
  if (!target && isStuck()) return CmdSetCharacterTarget(character, {});
  const Vector3 aim = target ? target->position() : *character.ManualTargetPos;
  const Vector3 ahead = groundDirection(character.position(), aim);
  const bool shoots = target && character.UsesRangedAttack();
  // Copy all positions to the physics library even if the target is out of range. Later searches in this
  // frame use this copy, and their results must not depend on how far away this target is.
  if (shoots) spaceOf(character.PhysicsBody->scene()).updatePhysicsPositionsOnce();
  WithinAttackDistance = target && characterWithinAttackDistance(character, *target);
  LineOfSightToTargetCharacter =
      shoots && WithinAttackDistance && lineOfSightCharacterToCharacter(character, *target);
  const bool hasArrived = WithinAttackDistance && (!shoots || LineOfSightToTargetCharacter);
  if (hasArrived || character.Stunned()) return CmdSetCharacterVelocityAndFacing(character, {}, ahead);
  CmdSetCharacterVelocityAndFacing(
      character, ahead * (character.MovementSpeed() * shareOfFullSpeed(character)), ahead, aim);
}

// Whether the character has moved less than half a metre in the last three seconds: others may stand at its
// destination, or block the way to it.
bool PursuitAiBehaviour::isStuck() {
  constexpr double patience = 3;
  constexpr float step = 0.5f;
  const bool getsOn = m_destination != Character->ManualTargetPos ||
                      PhysicsUtil::DistBetween(*Character, m_lastProgressPlace) > step;
  if (getsOn || Character->Stunned()) {
    m_destination = Character->ManualTargetPos;
    m_lastProgressPlace = Character->position();
    m_lastProgressTime = now(*Character);
  }
  return now(*Character) - m_lastProgressTime > patience;
}

bool PursuitAiBehaviour::canStrike() const {
  return Character->TargetCharacter && WithinAttackDistance &&
         Character->PhysicsBody->rotatedEnoughForMovement();
}
}  // namespace AiView
