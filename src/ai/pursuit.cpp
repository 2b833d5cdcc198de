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
// A character with at least this radius hides others and blocks their way.
constexpr float large = 1;

// Returns the share of its full speed that the character has reached since it started to run.
float shareOfFullSpeed(const CharacterInstance& character) {
  // Above 0: RunAccelerationTimer runs only while a character moves, so a character at speed 0 would never
  // start.
  constexpr float slowestStart = 0.05f;
  return std::max(slowestStart, Easing::Apply(character.RunAccelerationTimer.normalizedProgress(),
                                              App::ConfigGameplay::CHARACTER_FULLSPEED_ACCELERATION_EASING));
}

// Returns where the character runs to attack the target. If both are large, this is usually a place to the
// left or right of the target, so that neither hides the other from the camera.
Vector3 attackPosition(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float aside = 0.6f;
  const Vector3 place = target.position();
  if (std::min(character.Radius(), target.Radius()) < large) return place;
  const float side = character.position().x < place.x ? -1 : 1;
  const float way = DistBetween(character, target);
  const bool isTaken = std::ranges::any_of(allCharacters(), [&](auto& other) {
    return other && !other->IsDead && other->Radius() >= large && other->isFriendlyTowards(character) &&
           other->TargetCharacter.get() == &target && DistBetween(*other, target) < way &&
           (other->position().x - place.x) * side > 0;
  });
  if (isTaken) return place;
  return place + Vector3{side * aside * (character.Radius() + target.Radius()), 0, 0};
}

// Whether this large defender must go closer than its attack needs, so that others can reach the target.
bool mustGoCloserForOthers(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float nearest = 0.6f, touch = 0.5f, straight = 0.5f;
  if (character.IsPlayerCharacter || character.IsBoss || character.Radius() < large) return false;
  const Vector3 here = character.position(), ahead = groundDirection(here, target.position());
  if (groundDistance(here, target.position()) < character.Radius() + target.Radius() + nearest) return false;
  return std::ranges::any_of(allCharacters(), [&](auto& other) {
    return other && !other->IsDead && other->TargetCharacter.get() == &target &&
           groundDistance(here, other->position()) < character.Radius() + other->Radius() + touch &&
           dot(ahead, groundDirection(other->position(), here)) > straight &&
           !characterWithinAttackDistance(*other, target);
  });
}
}  // namespace

void PursuitAiBehaviour::update(float) {
  CharacterInstance& character = *Character;
  const Fighter target = character.TargetCharacter;
  WithinAttackDistance = target && characterWithinAttackDistance(character, *target);
  const bool shoots = target && character.UsesRangedAttack();
  // Copy all positions to the physics library even if the target is out of range. Later searches in this
  // frame use this copy, and their results must not depend on how far away this target is.
  if (shoots) spaceOf(character.PhysicsBody->scene()).updatePhysicsPositionsOnce();
  LineOfSightToTargetCharacter =
      shoots && WithinAttackDistance && lineOfSightCharacterToCharacter(character, *target);
  if (!target && !character.ManualTargetPos) {
    if (character.Velocity != Vector3{} && !character.Stunned())
      CmdSetCharacterVelocityAndFacing(character, {}, character.Facing);
    return;
  }
  if (!target && isStuck()) return CmdSetCharacterTarget(character, {});
  const Vector3 ahead =
      groundDirection(character.position(), target ? target->position() : *character.ManualTargetPos);
  const bool hasArrived = WithinAttackDistance && (!shoots || LineOfSightToTargetCharacter) &&
                          !mustGoCloserForOthers(character, *target);
  if (hasArrived || character.Stunned()) return CmdSetCharacterVelocityAndFacing(character, {}, ahead);
  const Vector3 aim = target ? attackPosition(character, *target) : *character.ManualTargetPos;
  CmdSetCharacterVelocityAndFacing(
      character, ahead * (character.MovementSpeed() * shareOfFullSpeed(character)), ahead, aim);
}

// Whether the character has moved less than half a metre in the last three seconds: others may stand at its
// destination, or block the way to it.
bool PursuitAiBehaviour::isStuck() {
  constexpr double patience = 3;
  constexpr float step = 0.5f;
  const bool getsOn =
      m_destination != Character->ManualTargetPos || DistBetween(*Character, m_lastProgressPlace) > step;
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
