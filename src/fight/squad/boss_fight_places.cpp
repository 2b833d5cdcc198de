#include "fight/squad/boss_fight_places.h"

#include <algorithm>
#include <cmath>

#include "engine/space/navigation.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/boss_arena.h"
#include "fight/dungeon/queries.h"
#include "player/game_state.h"
#include "player/profile/player.h"

namespace GameLogic {
namespace {
// A direction from the boss. `across`: the share of the way that leads across the street, to the leader's
// side; negative: to the other side. `along`: 1 if the rest of the way leads north, away from the camera, -1
// if it leads south.
struct Direction {
  float across, along;
};
// On which side of the boss the leader fights, as the sign of x: on the right of the picture.
constexpr float leaderSide = -1;
// The whole squad stands before the boss, and the leader is the nearest to the camera. So the player sees the
// boss's face, whichever monster the boss attacks.
constexpr Direction toLeader{0.58f, -1}, besideLeader{0.99f, -1}, onOtherSide{-0.9f, -1};
// Metres between the middle of the street and the farthest places beside it.
constexpr float edge = arenaWidth / 2 - 0.2f;
// A place that is at most so many metres beside walkable ground counts as a part of the street.
constexpr float nearStreet = 0.5f;

// Returns the distance at which both can attack: a boss reaches hardly farther than its body.
float distanceOfAttack(const CharacterInstance& monster, const CharacterInstance& boss) {
  return monster.Radius() + boss.Radius();
}

// Returns the place in this direction from the boss. Near the houses it keeps its distance from the boss, and
// so lies farther along the street, but never behind the walls of the boss fight.
Vector3 placeInDirection(Direction way, const CharacterInstance& monster, const CharacterInstance& boss) {
  const float distance = distanceOfAttack(monster, boss);
  const Vector3 middle = boss.position();
  const float x = std::clamp(middle.x + leaderSide * distance * way.across, -edge, edge);
  const float along = std::sqrt(std::max(0.f, distance * distance - (x - middle.x) * (x - middle.x)));
  const Vector3 place{x, middle.y, middle.z + along * way.along};
  const auto& street = navigationOf(monster.PhysicsBody->scene());
  return street.nearest(place, nearStreet) ? place
                                           : nearestWalkablePoint(monster.PhysicsBody->scene(), place);
}

// Returns the other living helper of the squad, or null.
Fighter otherHelper(const CharacterInstance& helper, const CharacterInstance& leader) {
  const auto& squad = player().squad.CharacterInstances;
  const auto found = std::ranges::find_if(
      squad, [&](auto& one) { return one && !one->IsDead && one.get() != &leader && one.get() != &helper; });
  return found == squad.end() ? Fighter() : *found;
}

// Whether the helper should stand beside the leader, not on the boss's other side.
bool belongsBesideLeader(const CharacterInstance& helper, const CharacterInstance& leader,
                         const CharacterInstance& boss) {
  // Returns how much nearer the place beside the leader is than the other one, in metres.
  const auto nearerToLeader = [&](const CharacterInstance& one) {
    return groundDistance(one.position(), placeInDirection(onOtherSide, one, boss)) -
           groundDistance(one.position(), placeInDirection(besideLeader, one, boss));
  };
  const Fighter other = otherHelper(helper, leader);
  return nearerToLeader(helper) > (other ? nearerToLeader(*other) : 0);
}
}  // namespace

Vector3 placeAgainstBoss(const CharacterInstance& monster, const CharacterInstance& boss) {
  const auto leader = activeMonster();
  if (!leader) return boss.position();
  if (leader.get() == &monster) return placeInDirection(toLeader, monster, boss);
  const bool isBesideLeader = belongsBesideLeader(monster, *leader, boss);
  return placeInDirection(isBesideLeader ? besideLeader : onOtherSide, monster, boss);
}

Vector3 placeOfBoss(const CharacterInstance& boss, Vector3 point) {
  const auto leader = activeMonster();
  const float apart = leader ? distanceOfAttack(*leader, boss) * toLeader.across : 0;
  return {point.x - leaderSide * std::min(edge, apart / 2), point.y, point.z};
}
}  // namespace GameLogic
