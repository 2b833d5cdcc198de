#include "ai/behaviour.h"

#include "logic/characters/physics_body.h"
#include "logic/commands/character_control.h"

namespace AiView {
using namespace GameLogic;

void stand(CharacterInstance& character) {
  character.IsInAttackMode = false;
  if (character.Velocity != Vector3{}) CmdSetCharacterVelocityAndFacing(character, {}, character.Facing);
}

void goTo(CharacterInstance& character, Vector3 place) { CmdSetCharacterTarget(character, {}, place); }

bool isOnItsWay(const CharacterInstance& character) {
  constexpr float arrived = 1;
  const auto& place = character.ManualTargetPos;
  return place && groundDistance(character.position(), *place) > arrived;
}

double now(const CharacterInstance& character) { return character.PhysicsBody->clock().fixedTime; }
}  // namespace AiView
