#include "fight/dungeon/rare_queries.h"

#include <algorithm>
#include <functional>

#include "core/numbers/lang_util.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/skills/ground_area.h"

namespace GameLogic {
namespace {
using Worth = std::function<double(const CharacterInstance&)>;

// Returns the character for which `worth` is highest: the first one if several are equal, null if there is
// none.
Fighter highestBy(std::vector<Fighter> found, const Worth& worth) {
  std::erase_if(found, [](auto& one) { return !one; });
  const auto best = std::ranges::max_element(found, {}, [&](auto& one) { return worth(*one); });
  return best == found.end() ? nullptr : *best;
}

std::vector<Fighter> enemies(const CharacterInstance& reference, bool lineOfSight) {
  auto found = livingEnemiesOf(reference);
  if (lineOfSight)
    std::erase_if(found, [&](auto& one) { return !lineOfSightCharacterToCharacter(reference, *one); });
  return found;
}

float minAttackDistance(const CharacterInstance& a, const CharacterInstance& b) {
  return a.AttackRange() + a.Radius() + b.Radius() + b.PhysicsBody->ExclusionZone();
}

int numberAlive(const Matcher& counts) {
  return int(
      std::ranges::count_if(allCharacters(), [&](auto& one) { return one && !one->IsDead && counts(*one); }));
}

std::vector<Fighter> livingBosses() {
  auto found = allCharacters();
  std::erase_if(found, [](auto& one) { return !one || one->IsDead || !one->IsBoss; });
  return found;
}

double sumOverLivingBosses(const Worth& worth) {
  double sum = 0;
  for (auto& boss : livingBosses()) sum += worth(*boss);
  return sum;
}
float share(double left, double whole) { return whole > 0 ? std::clamp(float(left / whole), 0.f, 1.f) : 0; }

const Spawnpoint* spawnpointByDistance(const CharacterInstance& to, float sign) {
  const auto& places = activeRoom()->CharacterSpawnpoints;
  const auto found = std::ranges::min_element(
      places, {}, [&](auto& place) { return sign * distance(place.WorldPt, to.position()); });
  return found == places.end() ? nullptr : &*found;
}
}  // namespace

Fighter getFarthestEnemyCharacter(const CharacterInstance& reference, bool lineOfSight) {
  return highestBy(enemies(reference, lineOfSight),
                   [&](auto& one) { return PhysicsUtil::DistBetween(reference, one) - one.Radius(); });
}

Fighter getClosestEnemyBossCharacter(const CharacterInstance& reference, bool lineOfSight) {
  auto bosses = enemies(reference, lineOfSight);
  std::erase_if(bosses, [](auto& one) { return !one->IsBoss; });
  return highestBy(bosses,
                   [&](auto& one) { return one.Radius() - PhysicsUtil::DistBetween(reference, one); });
}

Fighter getClosestEnemyCharacterWithHighestLife(const CharacterInstance& reference, float radius,
                                                bool lineOfSight) {
  auto near = enemies(reference, lineOfSight);
  std::erase_if(near, [&](auto& one) { return PhysicsUtil::DistBetween(reference, *one) > radius; });
  std::ranges::stable_sort(near, {}, [&](auto& one) { return PhysicsUtil::DistBetween(reference, *one); });
  return highestBy(near, [](auto& one) { return one.MaxLife(); });
}

std::vector<Fighter> getCharactersWithinRadius(Vector3 point, float radius) {
  auto found = allCharacters();
  std::erase_if(found, [&](auto& one) {
    return !one || one->IsDead || !one->PhysicsBody->object().isSwitchedOn() ||
           groundDistance(point, one->position()) > radius + one->Radius();
  });
  return found;
}

Fighter getFriendlyCharacterOfType(const CharacterInstance& reference, data::CharacterPrefab kind) {
  for (auto& one : allCharacters()) {
    if (one && one.get() != &reference && !one->IsDead && one->Prefab() == kind &&
        reference.isFriendlyTowards(*one))
      return one;
  }
  return {};
}

Fighter getClosestCharacterWithinRadius(Vector3 point, float radius, const CharacterInstance& reference,
                                        data::TargetSelectionType who) {
  const auto way = [point](auto& one) { return distance(point, one.position()) - one.Radius(); };
  auto found = getCharacters(reference, who);
  std::erase_if(found, [&](auto& one) { return way(*one) > radius; });
  return highestBy(found, [&](auto& one) { return -way(one); });
}

namespace {
Fighter randomOf(std::vector<Fighter> found, bool includeBosses) {
  std::erase_if(found, [&](auto& one) { return one->IsBoss && !includeBosses; });
  return found.empty() ? Fighter() : LangUtil::GetRandomValueFromList(found);
}
}  // namespace

Fighter getAgroCharacterWithinRadius(Vector3 point, float radius, const CharacterInstance& reference,
                                     data::TargetSelectionType who, bool includeBosses) {
  const GroundArea circle{.shape = data::TargetAreaType::Circle, .centre = point, .radius = radius};
  return randomOf(getCharactersWithin(circle, reference, who), includeBosses);
}

Fighter getRandomCharacterWithinCone(Vector3 point, float radius, float spread, float rotationOffset,
                                     const CharacterInstance& reference, data::TargetSelectionType who,
                                     bool includeBosses) {
  const GroundArea cone{.shape = data::TargetAreaType::Cone,
                        .centre = point,
                        .forward = Quaternion::around({0, 1, 0}, rotationOffset) * reference.Facing,
                        .radius = radius,
                        .spread = spread};
  return randomOf(getCharactersWithin(cone, reference, who), includeBosses);
}

std::vector<Fighter> getCharactersAlongLineSegment(Vector3 from, Vector3 to,
                                                   const CharacterInstance& reference,
                                                   data::TargetSelectionType who) {
  constexpr float wide = 1;
  const float length = groundDistance(from, to);
  const Vector3 way = normalised(Vector3{to.x - from.x, 0, to.z - from.z});
  const auto along = [&](auto& one) { return std::clamp(dot(one->position() - from, way), 0.f, length); };
  auto met = getCharacters(reference, who);
  std::erase_if(met, [&](auto& one) {
    return groundDistance(from + way * along(one), one->position()) > wide + one->Radius();
  });
  std::ranges::stable_sort(met, {}, along);
  return met;
}

bool CharacterInRepulsionZone(const CharacterInstance& a, const CharacterInstance& b) {
  return groundDistance(a.position(), b.position()) < minAttackDistance(a, b);
}
bool CharacterInAttackZone(const CharacterInstance& attacker, const CharacterInstance& target) {
  const float way = groundDistance(attacker.position(), target.position()),
              least = minAttackDistance(attacker, target);
  return way >= least && way <= least + target.PhysicsBody->AttackZoneSize();
}

int getNumSupportCharacters() { return numberAlive(&CharacterInstance::IsSupport); }
int numberOfWildBossesAlive() { return numberAlive(&CharacterInstance::IsWildBoss); }
int numberOfFriendlyClonesAlive() { return numberAlive(&CharacterInstance::isPlayerClone); }
double getCumulativeCurrentBossHp() {
  return sumOverLivingBosses([](auto& boss) { return boss.CurrentHp; });
}
double getCumulativeMaxBossHp() {
  return sumOverLivingBosses([](auto& boss) { return boss.MaxLife(); });
}
float getCumulativeNormalizedBossHp() {
  return share(getCumulativeCurrentBossHp(), getCumulativeMaxBossHp());
}

float getCumulativeCurrentBossStamina() { return getCumulativeMaxBossStamina(); }
float getCumulativeMaxBossStamina() { return float(livingBosses().size()); }
float getCumulativeNormalizedBossStamina() {
  return share(getCumulativeCurrentBossStamina(), getCumulativeMaxBossStamina());
}

const Spawnpoint* getClosestCharacterSpawnpoint(const CharacterInstance& one) {
  return spawnpointByDistance(one, 1);
}
const Spawnpoint* getFarthestCharacterSpawnpoint(const CharacterInstance& one) {
  return spawnpointByDistance(one, -1);
}
}  // namespace GameLogic
