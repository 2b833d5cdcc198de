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
// The leader stands beside the boss and a little before it, so that neither hides the other's face and both
// are large in the picture.
// The helpers stand behind the leader and behind the boss, where they hide neither.
// On which side of the boss the leader fights, as the sign of x: on the right of the picture.
constexpr float leaderSide = -1;
constexpr Direction toLeader{0.88f, -1}, behindGap{0.8f, 1}, behindBoss{0, 1};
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

// Whether a boss would clearly rather attack `one` than `other`: see getBossTargetEnemyCharacter().
bool attractsBossMore(const CharacterInstance& one, const CharacterInstance& other) {
  constexpr double clearly = 0.9;
  const double threat = one.GetStat(data::BaseStat::Agro), otherThreat = other.GetStat(data::BaseStat::Agro);
  return threat != otherThreat ? threat > otherThreat : one.CurrentHp < clearly * other.CurrentHp;
}

// Whether the helper should stand behind the gap between the leader and the boss, not behind the boss.
bool belongsBehindGap(const CharacterInstance& helper, const CharacterInstance& leader,
                      const CharacterInstance& boss) {
  // Returns how much nearer the place behind the gap is than the one behind the boss, in metres.
  const auto nearerToGap = [&](const CharacterInstance& one) {
    return groundDistance(one.position(), placeInDirection(behindBoss, one, boss)) -
           groundDistance(one.position(), placeInDirection(behindGap, one, boss));
  };
  const Fighter other = otherHelper(helper, leader);
  if (!other) return nearerToGap(helper) > 0;
  // If the helper that the boss attacks stood behind it, the boss would turn away from the leader and
  // the camera.
  if (attractsBossMore(helper, *other)) return true;
  if (attractsBossMore(*other, helper)) return false;
  return nearerToGap(helper) > nearerToGap(*other);
}
}  // namespace

Vector3 placeAgainstBoss(const CharacterInstance& monster, const CharacterInstance& boss) {
  const auto leader = activeMonster();
  if (!leader) return boss.position();
  if (leader.get() == &monster) return placeInDirection(toLeader, monster, boss);
  const bool isBehindGap = belongsBehindGap(monster, *leader, boss);
  return placeInDirection(isBehindGap ? behindGap : behindBoss, monster, boss);
}

Vector3 placeOfBoss(const CharacterInstance& boss, Vector3 point) {
  const auto leader = activeMonster();
  const float apart = leader ? distanceOfAttack(*leader, boss) * toLeader.across : 0;
  return {point.x - leaderSide * std::min(edge, apart / 2), point.y, point.z};
}
}  // namespace GameLogic
