#include "ai/large_defenders.h"

#include <algorithm>
#include <cmath>

#include "engine/space/navigation.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/queries.h"

namespace AiView {
using namespace GameLogic;

bool isLargeDefender(const CharacterInstance& character) {
  return !character.IsPlayerCharacter && !character.IsBoss && character.Radius() >= largeRadius;
}

int othersAtSide(const CharacterInstance& character, const CharacterInstance& target, float side) {
  const float way = PhysicsUtil::DistBetween(character, target);
  return int(std::ranges::count_if(allCharacters(), [&](auto& other) {
    return other && !other->IsDead && other->Radius() >= largeRadius && other->isFriendlyTowards(character) &&
           other->TargetCharacter.get() == &target && PhysicsUtil::DistBetween(*other, target) < way &&
           (other->position().x - target.position().x) * side > 0;
  }));
}

namespace {
// Returns the place at which the defender should stop to attack the target; nothing if no such place is free.
// There are two on each side of the street: one beside the target, and one a row farther away. The camera
// looks along the street, so a tank in its middle would hide the target or fill the lower screen.
std::optional<Vector3> placeFor(const CharacterInstance& defender, const CharacterInstance& target) {
  constexpr float edge = 0.3f;  // distance in metres from the edge of the street at which it still has space
  constexpr float between = 0.3f;  // metres between the two rows
  const auto& street = navigationOf(defender.PhysicsBody->scene());
  const Vector3 here = defender.position(), there = target.position();
  const float touch = defender.Radius() + target.Radius(), range = touch + defender.AttackRange();
  const float nearer = here.x < there.x ? -1 : 1;
  const float away = (here.z < there.z ? -1.f : 1.f) * (2 * defender.Radius() + between);
  for (const float side : {nearer, -nearer}) {
    if (othersAtSide(defender, target, side) > 0) continue;
    if (const auto place = street.nearest(there + Vector3{side * touch, 0, 0}, edge)) return place;
  }
  if (range < std::hypot(touch, away)) return {};
  const float aside = std::sqrt(range * range - away * away);
  for (const float side : {nearer, -nearer}) {
    if (othersAtSide(defender, target, side) > 1) continue;
    if (const auto place = street.nearest(there + Vector3{side * aside, 0, away}, aside - touch))
      return place;
  }
  return {};
}

// Returns where the defender goes next on its way to this place: first to the edge of the street before it.
// In the middle of the street, it would pass right before the camera.
Vector3 nextStopOnTheWayTo(Vector3 place, const CharacterInstance& defender,
                           const CharacterInstance& target) {
  // In metres: how much farther aside than `place` the defender goes, how far before `place` it leaves the
  // edge, and how near to that point it must come first.
  constexpr float aside = 1.3f, leavesEdge = 4, reached = 1;
  const float way = defender.position().z - place.z;  // the rest of the way along the street
  if (std::abs(way) < leavesEdge + reached) return place;
  const float side = place.x < target.position().x ? -1 : 1;
  const Vector3 edge = place + Vector3{side * aside, 0, std::copysign(leavesEdge, way)};
  return navigationOf(defender.PhysicsBody->scene()).nearest(edge, aside).value_or(place);
}

// Whether the defender still stands before or behind the target, though there is space at its side.
bool mustGoBeside(const CharacterInstance& defender, const CharacterInstance& target) {
  constexpr float clearlyAside = 0.7f;  // share of the distance at which the two would stand side by side
  const auto place = placeFor(defender, target);
  if (!place) return false;
  const float touch = defender.Radius() + target.Radius();
  const Vector3 here = defender.position();
  return std::abs(here.z - place->z) > touch ||
         std::abs(here.x - target.position().x) < clearlyAside * std::abs(place->x - target.position().x);
}

// Whether the defender must go closer than its attack needs, so that others can reach the target.
bool mustGoCloserForOthers(const CharacterInstance& defender, const CharacterInstance& target) {
  // In metres between the bodies: how near the defender goes, and how close behind it the others must be.
  constexpr float nearest = 0.6f, touch = 0.5f;
  constexpr float straight = 0.5f;  // the cosine of 60 degrees: others farther to the side can pass
  const Vector3 here = defender.position(), ahead = groundDirection(here, target.position());
  if (groundDistance(here, target.position()) < defender.Radius() + target.Radius() + nearest) return false;
  return std::ranges::any_of(allCharacters(), [&](auto& other) {
    return other && !other->IsDead && other->TargetCharacter.get() == &target &&
           groundDistance(here, other->position()) < defender.Radius() + other->Radius() + touch &&
           dot(ahead, groundDirection(other->position(), here)) > straight &&
           !characterWithinAttackDistance(*other, target);
  });
}
}  // namespace

std::optional<Vector3> nextStopOf(const CharacterInstance& defender, const CharacterInstance& target) {
  const auto place = placeFor(defender, target);
  return place ? std::optional(nextStopOnTheWayTo(*place, defender, target)) : std::nullopt;
}

bool mustGoOnToItsPlace(const CharacterInstance& character, const CharacterInstance& target) {
  return isLargeDefender(character) &&
         (mustGoBeside(character, target) || mustGoCloserForOthers(character, target));
}
}  // namespace AiView
