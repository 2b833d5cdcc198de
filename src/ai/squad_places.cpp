#include "ai/squad_places.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/queries.h"
#include "fight/squad/boss_fight_places.h"

namespace AiView {
using namespace GameLogic;

bool isSquadAgainstBoss(const CharacterInstance& character, const CharacterInstance& target) {
  return character.IsMonster && character.IsPlayerCharacter && target.IsBoss;
}

namespace {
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
}  // namespace

bool mustTakePlace(const CharacterInstance& monster, const CharacterInstance& boss, bool isOnItsWay) {
  constexpr float arrived = 0.6f;  // how near to its place the monster comes when it goes back, in metres
  const Vector3 place = placeAgainstBoss(monster, boss);
  return groundDistance(monster.position(), place) > (isOnItsWay ? arrived : farthestFromPlace) &&
         std::ranges::all_of(othersAt(place, monster), [&](auto& other) { return makesWay(*other, boss); });
}

bool isWayBlocked(const CharacterInstance& character, const CharacterInstance& boss, Vector3 place) {
  return isInTheWay(boss, character, place) || std::ranges::any_of(allCharacters(), [&](auto& other) {
           return other && !other->IsDead && other.get() != &character && isSquadAgainstBoss(*other, boss) &&
                  isInTheWay(*other, character, place);
         });
}

// If the boss went to meet the leader, the leader's place would move along the street, and the two would
// follow each other for many metres.
bool waitsForSquad(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float fewSteps = 1.5f;  // in metres
  return character.IsBoss && !character.IsBossClone && target.Velocity != Vector3{} &&
         groundDistance(character.position(), target.position()) <=
             character.AttackRange() + character.Radius() + target.Radius() + fewSteps;
}

void leapToPlace(CharacterInstance& character, const CharacterInstance& boss) {
  const Vector3 place = placeAgainstBoss(character, boss);
  for (auto& other : othersAt(place, character)) {
    if (other->ExternallyControlled.on()) continue;  // leaps already
    CmdStopAttack(*other);
    other->PhysicsBody->start(CmdLeapToPlace(other, placeAgainstBoss(*other, boss)));
  }
  character.PhysicsBody->start(CmdLeapToPlace(character, place));
}
}  // namespace AiView
