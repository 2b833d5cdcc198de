#include "ai/pursuit.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <optional>
#include <utility>
#include <vector>

#include "data/config/gameplay.h"
#include "data/enums/ai_behaviour_type.h"
#include "engine/space/navigation.h"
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

// Returns how many large friends of the character attack the target from this side, or will be there first.
// `side`: -1 is west, 1 is east.
int othersAtSide(const CharacterInstance& character, const CharacterInstance& target, float side) {
  const float way = DistBetween(character, target);
  return int(std::ranges::count_if(allCharacters(), [&](auto& other) {
    return other && !other->IsDead && other->Radius() >= large && other->isFriendlyTowards(character) &&
           other->TargetCharacter.get() == &target && DistBetween(*other, target) < way &&
           (other->position().x - target.position().x) * side > 0;
  }));
}

// Returns the place at which a machine should stop to attack the target; nothing if no such place is free.
// There are two on each side of the street: one beside the target, and one a row farther away. The camera
// looks along the street, so a machine in its middle would hide the target or fill the lower screen.
std::optional<Vector3> placeForMachine(const CharacterInstance& machine, const CharacterInstance& target) {
  constexpr float edge = 0.3f;  // distance in metres from the edge of the street at which it still has space
  constexpr float between = 0.3f;  // metres between the two rows
  const auto& street = navigationOf(machine.PhysicsBody->scene());
  const Vector3 here = machine.position(), there = target.position();
  const float touch = machine.Radius() + target.Radius(), range = touch + machine.AttackRange();
  const float nearer = here.x < there.x ? -1 : 1;
  const float away = (here.z < there.z ? -1.f : 1.f) * (2 * machine.Radius() + between);
  for (const float side : {nearer, -nearer}) {
    if (othersAtSide(machine, target, side) > 0) continue;
    if (const auto place = street.nearest(there + Vector3{side * touch, 0, 0}, edge)) return place;
  }
  if (range < std::hypot(touch, away)) return {};
  const float aside = std::sqrt(range * range - away * away);
  for (const float side : {nearer, -nearer}) {
    if (othersAtSide(machine, target, side) > 1) continue;
    if (const auto place = street.nearest(there + Vector3{side * aside, 0, away}, aside - touch))
      return place;
  }
  return {};
}

// Returns where a machine drives next on its way to this place: first to the edge of the street before it. In
// the middle of the street, the machine would drive right past the camera.
Vector3 nextStopOfMachine(const CharacterInstance& machine, const CharacterInstance& target, Vector3 place) {
  // In metres: how much farther aside than `place` the machine drives, how far before `place` it leaves the
  // edge, and how near to that point it must come first.
  constexpr float aside = 1.3f, leavesEdge = 4, reached = 1;
  const float way = machine.position().z - place.z;  // the rest of the way along the street
  if (std::abs(way) < leavesEdge + reached) return place;
  const float side = place.x < target.position().x ? -1 : 1;
  const Vector3 edge = place + Vector3{side * aside, 0, std::copysign(leavesEdge, way)};
  return navigationOf(machine.PhysicsBody->scene()).nearest(edge, aside).value_or(place);
}

bool isSquadAgainstBoss(const CharacterInstance& character, const CharacterInstance& target) {
  return character.IsMonster && character.IsPlayerCharacter && target.IsBoss;
}

// If a monster of the squad is farther than this from its place round the boss, in metres, it goes back
// there.
constexpr float farthestFromPlace = 1.6f;

// Whether `other` stands between the character and this place. The character would push it along the street.
bool isInTheWay(const CharacterInstance& other, const CharacterInstance& character, Vector3 place) {
  // The characters touch if they come nearer to each other than this share of their two radii together.
  constexpr float touches = 0.8f;
  const Vector3 here = character.position(), way = place - here, toOther = other.position() - here;
  const float ahead = dot(toOther, way);
  if (ahead <= 0) return false;  // the character moves away from the other, even if the two touch now
  return groundDistance(here + way * std::min(1.f, ahead / dot(way, way)), other.position()) <
         touches * (character.Radius() + other.Radius());
}

// Whether the boss or another monster of the squad stands between the character and this place.
bool isWayBlocked(const CharacterInstance& character, const CharacterInstance& boss, Vector3 place) {
  return isInTheWay(boss, character, place) || std::ranges::any_of(allCharacters(), [&](auto& other) {
           return other && !other->IsDead && other.get() != &character && isSquadAgainstBoss(*other, boss) &&
                  isInTheWay(*other, character, place);
         });
}

// Whether this monster of the squad has to leave for its own place round the boss, and can do so now.
bool makesWay(const CharacterInstance& monster, const CharacterInstance& boss) {
  return isSquadAgainstBoss(monster, boss) && !monster.Stunned() && !monster.IsExecutingSkill &&
         groundDistance(monster.position(), placeAgainstBoss(monster, boss)) > farthestFromPlace;
}

// Returns the other characters whose bodies are in the way at this place.
std::vector<Fighter> othersAt(Vector3 place, const CharacterInstance& character) {
  // Characters nearer to the place than this share of their two radii together are in the way.
  constexpr float overlaps = 0.65f;
  std::vector<Fighter> found;
  std::ranges::copy_if(allCharacters(), std::back_inserter(found), [&](auto& other) {
    return other && !other->IsDead && other.get() != &character && other->PhysicsBody->isEnabled() &&
           !other->IsPet &&
           groundDistance(place, other->position()) < overlaps * (character.Radius() + other->Radius());
  });
  return found;
}

// Lets the character leap to its place round the boss. Monsters that stand there leap to their own places.
void leapToPlace(CharacterInstance& character, const CharacterInstance& boss) {
  const Vector3 place = placeAgainstBoss(character, boss);
  for (auto& other : othersAt(place, character)) {
    if (other->ExternallyControlled.on()) continue;  // leaps already
    CmdStopAttack(*other);
    other->PhysicsBody->start(CmdLeapToPlace(other, placeAgainstBoss(*other, boss)));
  }
  character.PhysicsBody->start(CmdLeapToPlace(character, place));
}

// Returns where the character runs to attack the target. If one is a machine or both are large, this is
// usually a place to the left or right of the target, so that neither hides the other from the camera.
Vector3 attackPosition(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float aside = 0.6f;
  if (isMachine(character)) {
    if (const auto place = placeForMachine(character, target))
      return nextStopOfMachine(character, target, *place);
  }
  const Vector3 place = target.position();
  if (isSquadAgainstBoss(character, target)) {
    // Return a point at the edge of the boss. With the boss's middle, the monster would walk into the boss:
    // it goes on to this point while it attacks.
    constexpr float overlap = 0.45f;  // how far the two bodies overlap then, in metres
    const float apart = character.Radius() + target.Radius() - overlap;
    return place + groundDirection(place, character.position()) * apart;
  }
  if (std::min(character.Radius(), target.Radius()) < large) return place;
  const float side = character.position().x < place.x ? -1 : 1;
  if (othersAtSide(character, target, side) > 0) return place;
  return place + Vector3{side * aside * (character.Radius() + target.Radius()), 0, 0};
}

// Whether this machine still stands before or behind the target, though there is space at its side. The
// machine then drives on, and shoots on the way.
bool mustGoBeside(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float clearlyAside = 0.7f;  // share of the distance at which the two would stand side by side
  if (!isMachine(character)) return false;
  const auto place = placeForMachine(character, target);
  if (!place) return false;
  const float touch = character.Radius() + target.Radius();
  const Vector3 here = character.position();
  return std::abs(here.z - place->z) > touch ||
         std::abs(here.x - target.position().x) < clearlyAside * std::abs(place->x - target.position().x);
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
  const bool mustMove = mustMoveAgainstBoss(target);
  const bool hasArrived = WithinAttackDistance && (!shoots || LineOfSightToTargetCharacter) &&
                          !mustGoBeside(character, *target) && !mustGoCloserForOthers(character, *target) &&
                          !mustMove;
  if (hasArrived || character.Stunned()) return CmdSetCharacterVelocityAndFacing(character, {}, ahead);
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
  const bool isSoldier = !character.IsPlayerCharacter && !character.IsBoss && character.Radius() < large;
  if (!isInRange && isSoldier && character.UsesRangedAttack() &&
      character.Character->CoreAiBehaviour != data::AiBehaviourType::MonsterRangedToMelee)
    m_stopTime = now(character) + gameRandom().between(0, longest);
  return isInRange && now(character) >= m_stopTime;
}

// Whether the character belongs to the squad, attacks a boss, and must go nearer to it or back to its place
// round it. Updates m_takesPlace.
bool PursuitAiBehaviour::mustMoveAgainstBoss(Fighter target) {
  constexpr float arrived = 0.6f;  // how near to its place the character comes when it goes back, in metres
  const bool wasOnItsWay = std::exchange(m_takesPlace, false);
  if (!target || !isSquadAgainstBoss(*Character, *target) || Character->ManualTargetPos) return false;
  // The places of the others depend on where the leader stands. A new leader still leaps to its own place.
  if (IsSwapping()) return false;
  const Vector3 place = placeAgainstBoss(*Character, *target);
  m_takesPlace = groundDistance(Character->position(), place) > (wasOnItsWay ? arrived : farthestFromPlace) &&
                 std::ranges::all_of(othersAt(place, *Character),
                                     [&](auto& other) { return makesWay(*other, *target); });
  // A boss that cannot reach the leader would soon turn to somebody else.
  return m_takesPlace || !characterWithinAttackDistance(*target, *Character);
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
