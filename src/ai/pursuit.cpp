#include "ai/pursuit.h"

#include <algorithm>

#include "ai/large_defenders.h"
#include "ai/squad_places.h"
#include "data/config/gameplay.h"
#include "data/enums/ai_behaviour_type.h"
#include "engine/space/space.h"
#include "engine/system/random.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/queries.h"
#include "fight/squad/boss_fight_places.h"
#include "fight/squad/switch_character.h"
#include "player/characters/character.h"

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

// Returns where the character runs to attack the target. For large defenders, and if both are large, this is
// usually a place to the left or right of the target, so that neither hides the other from the camera.
Vector3 attackPosition(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float aside = 0.6f;
  if (isLargeDefender(character)) {
    if (const auto stop = nextStopOf(character, target)) return *stop;
  }
  const Vector3 place = target.position();
  if (isSquadAgainstBoss(character, target)) {
    // Return a point at the edge of the boss. With the boss's middle, the monster would walk into the boss:
    // it goes on to this point while it attacks.
    constexpr float overlap = 0.45f;  // how far the two bodies overlap then, in metres
    const float apart = character.Radius() + target.Radius() - overlap;
    return place + groundDirection(place, character.position()) * apart;
  }
  if (std::min(character.Radius(), target.Radius()) < largeRadius) return place;
  const float side = character.position().x < place.x ? -1 : 1;
  if (othersAtSide(character, target, side) > 0) return place;
  return place + Vector3{side * aside * (character.Radius() + target.Radius()), 0, 0};
}
}  // namespace

void PursuitAiBehaviour::update(float) {
  CharacterInstance& character = *Character;
  const Fighter target = character.TargetCharacter;
  WithinAttackDistance = target && hasStoppedInRange(*target);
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
  // The places of the others depend on where the leader stands. A new leader still leaps to its own place.
  const bool canTakePlace =
      target && isSquadAgainstBoss(character, *target) && !character.ManualTargetPos && !IsSwapping();
  m_takesPlace = canTakePlace && mustTakePlace(character, *target, m_takesPlace);
  // A boss that cannot reach the leader would soon turn to somebody else.
  const bool mustGoNearer = canTakePlace && !characterWithinAttackDistance(*target, character);
  const bool hasArrived = WithinAttackDistance && (!shoots || LineOfSightToTargetCharacter) &&
                          !mustGoOnToItsPlace(character, *target) && !m_takesPlace && !mustGoNearer;
  const bool waits = hasArrived || (target && waitsForSquad(character, *target));
  if (waits || character.Stunned()) return CmdSetCharacterVelocityAndFacing(character, {}, ahead);
  Vector3 aim = target ? attackPosition(character, *target) : *character.ManualTargetPos;
  if (m_takesPlace) {
    const Vector3 place = placeAgainstBoss(character, *target);
    if (!isWayBlocked(character, *target, place))
      aim = place;
    else if (WithinAttackDistance)
      return leapToPlace(character, *target);
  }
  CmdSetCharacterVelocityAndFacing(
      character, ahead * (character.MovementSpeed() * shareOfFullSpeed(character)), ahead, aim);
}

// Whether the target is in range and the character has stopped there. Soldiers that shoot walk on for a
// random time first: otherwise they would stand side by side like a fence. Soldiers that change to melee
// attacks near an enemy stop at once: a few steps farther on, they would not shoot at all.
bool PursuitAiBehaviour::hasStoppedInRange(const CharacterInstance& target) {
  constexpr float longest = 0.7f;  // in seconds
  const CharacterInstance& character = *Character;
  const bool isInRange = characterWithinAttackDistance(character, target);
  const bool isSoldier = !character.IsPlayerCharacter && !character.IsBoss && !isLargeDefender(character);
  if (!isInRange && isSoldier && character.UsesRangedAttack() &&
      character.Character->CoreAiBehaviour != data::AiBehaviourType::MonsterRangedToMelee)
    m_stopTime = now(character) + gameRandom().between(0, longest);
  return isInRange && now(character) >= m_stopTime;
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
