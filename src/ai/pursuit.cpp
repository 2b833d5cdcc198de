#include "ai/pursuit.h"

#include <algorithm>

#include "data/config/gameplay.h"
#include "logic/characters/physics_body.h"
#include "logic/commands/character_control.h"
#include "logic/dungeon/queries.h"

namespace AiView {
using namespace GameLogic;

namespace {
// Whoever sets out gets faster by and by; with no speed at all he would never start.
float runUp(const CharacterInstance& character) {
  constexpr float slowestStart = 0.05f;
  return std::max(slowestStart, Easing::Apply(character.RunAccelerationTimer.normalizedProgress(),
                                              App::ConfigGameplay::CHARACTER_FULLSPEED_ACCELERATION_EASING));
}
}  // namespace

void PursuitAiBehaviour::update(float) {
  CharacterInstance& character = *Character;
  const Fighter target = character.TargetCharacter;
  WithinAttackDistance = target && characterWithinAttackDistance(character, *target);
  const bool shoots = target && character.UsesRangedAttack();
  LineOfSightToTargetCharacter = shoots && lineOfSightCharacterToCharacter(character, *target);
  if (!target && !character.ManualTargetPos) {
    if (character.Velocity != Vector3{} && !character.Stunned())
      CmdSetCharacterVelocityAndFacing(character, {}, character.Facing);
    return;
  }
  const Vector3 aim = target ? target->position() : *character.ManualTargetPos;
  const Vector3 ahead = groundDirection(character.position(), aim);
  const bool hasArrived = WithinAttackDistance && (!shoots || LineOfSightToTargetCharacter);
  if (hasArrived || character.Stunned()) return CmdSetCharacterVelocityAndFacing(character, {}, ahead);
  CmdSetCharacterVelocityAndFacing(character, ahead * (character.MovementSpeed() * runUp(character)), ahead,
                                   aim);
}

bool PursuitAiBehaviour::canStrike() const {
  return Character->TargetCharacter && WithinAttackDistance &&
         Character->PhysicsBody->rotatedEnoughForMovement();
}
}  // namespace AiView
