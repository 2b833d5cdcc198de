#include "ai/pursuit.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "data/config/gameplay.h"
#include "engine/space/navigation.h"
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

bool isMachine(const CharacterInstance& character) {
  return !character.IsPlayerCharacter && !character.IsBoss && character.Radius() >= large;
}

// Whether a large friend of the character already attacks the target from this side, or will be there first.
// `side`: -1 is west, 1 is east.
bool isSideTaken(const CharacterInstance& character, const CharacterInstance& target, float side) {
  const float way = DistBetween(character, target);
  return std::ranges::any_of(allCharacters(), [&](auto& other) {
    return other && !other->IsDead && other->Radius() >= large && other->isFriendlyTowards(character) &&
           other->TargetCharacter.get() == &target && DistBetween(*other, target) < way &&
           (other->position().x - target.position().x) * side > 0;
  });
}

// Returns the place to the left or right of the target to which a machine drives. The camera looks along the
// street, so a machine before or behind the target would hide it. Returns nothing if both sides are taken or
// have no space.
std::optional<Vector3> placeForMachine(const CharacterInstance& machine, const CharacterInstance& target) {
  constexpr float edge = 0.3f;  // distance in metres from the edge of the street at which it still has space
  const auto& street = navigationOf(machine.PhysicsBody->scene());
  const float nearer = machine.position().x < target.position().x ? -1 : 1;
  for (const float side : {nearer, -nearer}) {
    const Vector3 beside = target.position() + Vector3{side * (machine.Radius() + target.Radius()), 0, 0};
    if (!isSideTaken(machine, target, side) && street.nearest(beside, edge)) return beside;
  }
  return {};
}

// Returns where the character runs to attack the target. If one is a machine or both are large, this is
// usually a place to the left or right of the target, so that neither hides the other from the camera.
Vector3 attackPosition(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float aside = 0.6f;
  if (isMachine(character)) {
    if (const auto beside = placeForMachine(character, target)) return *beside;
  }
  const Vector3 place = target.position();
  if (std::min(character.Radius(), target.Radius()) < large) return place;
  const float side = character.position().x < place.x ? -1 : 1;
  if (isSideTaken(character, target, side)) return place;
  return place + Vector3{side * aside * (character.Radius() + target.Radius()), 0, 0};
}

// Whether this machine still stands before or behind the target, though there is space at its side. The
// machine then drives on, and shoots on the way.
bool mustGoBeside(const CharacterInstance& character, const CharacterInstance& target) {
  return isMachine(character) && placeForMachine(character, target) &&
         std::abs(character.position().z - target.position().z) > character.Radius() + target.Radius();
}

// Whether this large defender must go closer than its attack needs, so that others can reach the target.
bool mustGoCloserForOthers(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float nearest = 0.6f, touch = 0.5f, straight = 0.5f;
  if (!isMachine(character)) return false;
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
                          !mustGoBeside(character, *target) && !mustGoCloserForOthers(character, *target);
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
