#include "ai/behaviour.h"

#include "engine/space/navigation.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"

namespace AiView {
using namespace GameLogic;

void stopAndLeaveAttackMode(CharacterInstance& character) {
  character.IsInAttackMode = false;
  if (character.Velocity != Vector3{}) CmdSetCharacterVelocityAndFacing(character, {}, character.Facing);
}

void goTo(CharacterInstance& character, Vector3 place) { CmdSetCharacterTarget(character, {}, place); }

bool canReach(const CharacterInstance& character, Vector3 place) {
  return navigationOf(character.PhysicsBody->scene()).path(character.position(), place).state ==
         PathState::Complete;
}

bool isOnItsWay(const CharacterInstance& character) {
  constexpr float arrived = 1;
  const auto& place = character.ManualTargetPos;
  return place && groundDistance(character.position(), *place) > arrived;
}

double now(const CharacterInstance& character) { return character.PhysicsBody->clock().fixedTime; }
}  // namespace AiView
