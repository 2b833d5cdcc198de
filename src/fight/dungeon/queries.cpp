#include "fight/dungeon/queries.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "core/numbers/lang_util.h"
#include "core/numbers/list_utils.h"
#include "engine/scene/scene.h"
#include "engine/space/space.h"
#include "engine/system/random.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/dungeon_boost.h"
#include "fight/dungeon/room.h"

namespace GameLogic {
std::vector<Fighter> allCharacters() {
  const auto room = activeRoom();
  return room ? room->ActiveCharacters : std::vector<Fighter>();
}

namespace {
bool isEnemyOf(const CharacterInstance& reference, const CharacterInstance& other) {
  if (other.IsDead || &other == &reference || reference.isFriendlyTowards(other)) return false;
  if (!other.PhysicsBody->object().isSwitchedOn()) return false;  // hidden monsters of the squad do not fight
  return reference.IsBoss || !other.IsMonster || other.IsPrimaryPlayerCharacter();
}
}  // namespace

std::vector<Fighter> livingEnemiesOf(const CharacterInstance& reference) {
  std::vector<Fighter> enemies = allCharacters();
  std::erase_if(enemies, [&](auto& other) { return !other || !isEnemyOf(reference, *other); });
  return enemies;
}

// ---- Targets of skills and attacks

namespace {
bool isTargeted(const CharacterInstance& reference, const CharacterInstance& other,
                data::TargetSelectionType who) {
  using enum data::TargetSelectionType;
  if (other.IsDead) return false;
  if (&other == &reference && includes(who, Self)) return true;
  // A confused character has no friends, not even itself.
  const bool isFriend = reference.isFriendlyTowards(other);
  if (!isFriend && !isEnemyOf(reference, other)) return false;
  return includes(who, isFriend ? Allies : Enemies) ||
         (other.IsPet && includes(who, isFriend ? Allied_Pets : Enemy_Pets));
}
}  // namespace

std::vector<Fighter> getCharacters(const CharacterInstance& reference, data::TargetSelectionType who) {
  std::vector<Fighter> found = allCharacters();
  std::erase_if(found, [&](auto& other) { return !other || !isTargeted(reference, *other, who); });
  return found;
}

std::vector<Fighter> getCharactersWithin(const GroundArea& area, const CharacterInstance& reference,
                                         data::TargetSelectionType who) {
  auto found = getCharacters(reference, who);
  std::erase_if(found, [&](auto& other) { return !area.reaches(other->position(), other->Radius()); });
  return found;
}

namespace {
// Searches the whole scene, because the queries of the physics return at most MAX_COLLIDERS objects.
std::vector<Ref<Collider>> allDestructibles(Scene& scene) {
  auto found = scene.root().findAllWithin<Collider>();
  std::erase_if(found, [](auto& thing) { return !contains(DestructibleLayerMask, thing->object().layer); });
  return found;
}
}  // namespace

std::vector<Ref<Collider>> GetDestructableObjects(Scene& scene, const GroundArea& area) {
  if (area.shape == data::TargetAreaType::Global) return allDestructibles(scene);
  constexpr float asHighAsHouses = 5;
  const Vector3 half{area.width / 2, asHighAsHouses, area.height / 2};
  const auto touched =
      area.shape == data::TargetAreaType::Rect
          ? spaceOf(scene).inBox(area.centre, half, Quaternion::looking(area.forward), DestructibleLayerMask)
          : spaceOf(scene).inSphere(area.centre, area.reach(), DestructibleLayerMask);
  const bool isCone = area.shape == data::TargetAreaType::Cone;
  std::vector<Ref<Collider>> found;
  for (Collider* thing : touched) {
    if (!isCone || area.reaches(thing->object().position(), area.radius)) found.emplace_back(*thing);
  }
  return found;
}

void sortByPattern(std::vector<Fighter>& found, data::TargetSelectionPatternType pattern,
                   const CharacterInstance& reference) {
  std::erase_if(found, [](auto& one) { return !one; });
  if (pattern == data::TargetSelectionPatternType::Random) return ExtensionMethods::Shuffle(found);
  std::ranges::stable_sort(found, {}, [&](auto& one) { return PhysicsUtil::DistBetween(reference, *one); });
  if (pattern == data::TargetSelectionPatternType::Furtherest) std::ranges::reverse(found);
  if (pattern == data::TargetSelectionPatternType::Agro)
    std::ranges::stable_sort(found, {}, [](auto& one) { return one->GetStat(data::BaseStat::Agro); });
}

// ---- Distances and lines of sight

std::vector<Fighter> getEnemiesWithinRadius(const CharacterInstance& reference, Vector3 point, float radius) {
  std::vector<Fighter> found;
  for (auto& enemy : livingEnemiesOf(reference)) {
    if (groundDistance(point, enemy->position()) <= radius + enemy->Radius()) found.push_back(enemy);
  }
  return found;
}

namespace {
float distanceToSurface(const CharacterInstance& reference, const CharacterInstance& other) {
  return PhysicsUtil::DistBetween(reference, other) - other.Radius();
}

// Returns the enemy with the lowest rank; null if there is none. Ignores pets and enemies without a rank.
template <class Rank>
Fighter lowestRankedEnemy(const CharacterInstance& reference, bool lineOfSight, const Rank& rankOf) {
  Fighter found;
  std::optional<std::pair<double, double>> least;
  for (auto& enemy : livingEnemiesOf(reference)) {
    if (enemy->IsPet) continue;
    const std::optional<std::pair<double, double>> rank = rankOf(*enemy);
    if (!rank || (least && *rank >= *least)) continue;
    // Check the line of sight last, because that takes the most time.
    if (lineOfSight && !lineOfSightCharacterToCharacter(reference, *enemy)) continue;
    least = rank;
    found = enemy;
  }
  return found;
}
using Rank = std::optional<std::pair<double, double>>;
}  // namespace

Fighter getClosestMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                         const Matcher& matches) {
  return lowestRankedEnemy(reference, lineOfSight, [&](const CharacterInstance& enemy) {
    return matches(enemy) ? Rank({distanceToSurface(reference, enemy), 0}) : std::nullopt;
  });
}
Fighter getClosestEnemyCharacter(const CharacterInstance& reference, bool lineOfSight) {
  return getClosestMatchingEnemyCharacter(reference, lineOfSight, [](auto&) { return true; });
}

Fighter getClosestHighestAgroMatchingEnemyCharacter(const CharacterInstance& reference, bool lineOfSight,
                                                    const Matcher& matches) {
  return lowestRankedEnemy(reference, lineOfSight, [&](const CharacterInstance& enemy) {
    // Of the squad, only the active monster can be found, also by a boss.
    const bool counts = (!enemy.IsMonster || enemy.IsPrimaryPlayerCharacter()) && matches(enemy);
    return counts ? Rank({-enemy.GetStat(data::BaseStat::Agro), distanceToSurface(reference, enemy)})
                  : std::nullopt;
  });
}
Fighter getClosestHighestAgroEnemyCharacter(const CharacterInstance& reference, bool lineOfSight) {
  return getClosestHighestAgroMatchingEnemyCharacter(reference, lineOfSight, [](auto&) { return true; });
}

Fighter getBossTargetEnemyCharacter(const CharacterInstance& reference, bool lineOfSight) {
  constexpr float reach = 2.5f;
  const auto inReach = lowestRankedEnemy(reference, lineOfSight, [&](const CharacterInstance& enemy) {
    return distanceToSurface(reference, enemy) <= reach
               ? Rank({-enemy.GetStat(data::BaseStat::Agro), enemy.CurrentHp})
               : std::nullopt;
  });
  return inReach ? inReach : getClosestEnemyCharacter(reference, lineOfSight);
}

Ref<DungeonBoost> getClosestDungeonBoostWithinRadius(const CharacterInstance& reference, float radius) {
  Ref<DungeonBoost> closest;
  if (!activeRoom()) return closest;
  for (auto& boost : activeRoom()->ActiveDungeonBoosts) {
    if (!boost) continue;
    const float way = PhysicsUtil::DistBetween(reference, boost->object().position());
    if (way > radius || (closest && way >= radius)) continue;
    radius = way;
    closest = boost;
  }
  return closest;
}

bool characterWithinAttackDistance(const CharacterInstance& attacker, const CharacterInstance& target) {
  return groundDistance(attacker.position(), target.position()) <=
         attacker.AttackRange() + attacker.Radius() + target.Radius();
}

bool lineOfSightCharacterToCharacter(const CharacterInstance& from, const CharacterInstance& to) {
  constexpr Vector3 eyes{0, 1, 0};
  Scene& scene = from.PhysicsBody->scene();
  return spaceOf(scene).hasLineOfSight(from.position() + eyes, to.position() + eyes, LineOfSightLayerMask,
                                       to.PhysicsBody->capsule.get());
}

Vector3 calculateNearestEmptySpot(Scene& scene, Vector3 point, Vector3 preferredDirection,
                                  float maxFallbackDistance) {
  constexpr float emptySpotRadius = 1, fallbackStep = 1;
  if (const auto ground = navigationOf(scene).nearest(point, maxFallbackDistance)) return *ground;
  Vector3 ahead = normalised(Vector3{preferredDirection.x, 0, preferredDirection.z});
  if (ahead == Vector3{})
    ahead = Quaternion::around({0, 1, 0}, gameRandom().between(0, 360)) * Vector3{0, 0, 1};
  for (float ring = 0; ring < maxFallbackDistance; ring += fallbackStep) {
    for (int angle = 0; angle < 360; angle += 45) {
      const Vector3 spot = point + Quaternion::around({0, 1, 0}, float(angle)) * ahead * ring;
      if (!spaceOf(scene).anythingWithin(spot, emptySpotRadius, EmptySpotLayerMask)) return spot;
    }
  }
  return point;
}

Vector3 nearestWalkablePoint(Scene& scene, Vector3 point) {
  constexpr float anywhere = 1000;
  return navigationOf(scene).nearest(point, anywhere).value_or(point);
}
}  // namespace GameLogic
