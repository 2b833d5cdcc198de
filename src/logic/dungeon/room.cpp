#include "logic/dungeon/room.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "engine/space/space.h"
#include "engine/system/random.h"
#include "logic/binder.h"
#include "logic/characters/physics_body.h"
#include "logic/dungeon/active_dungeon.h"

namespace GameLogic {
int Room::numberAlive(const std::function<bool(const CharacterInstance&)>& counts) const {
  return static_cast<int>(std::ranges::count_if(ActiveCharacters, [&](auto& character) {
    return character && !character->IsDead && counts(*character);
  }));
}
int Room::numberOfCharactersAlive() const {
  return numberAlive([](auto&) { return true; });
}
int Room::numberOfBossesAlive() const { return numberAlive(&CharacterInstance::IsBoss); }
int Room::numberOfDecoyClonesAlive() const { return numberAlive(&CharacterInstance::isDecoyClone); }

const Spawnpoint* Room::getBossSpawnpoint(Vector3 monster) const {
  constexpr float elbowRoom = 6;
  const Spawnpoint* nearest = nullptr;
  const auto wayTo = [&](const Spawnpoint& point) { return groundDistance(point.WorldPt, monster); };
  for (auto& point : CharacterSpawnpoints) {
    if (!point.IsBoss || wayTo(point) < elbowRoom) continue;
    if (!nearest || wayTo(point) < wayTo(*nearest)) nearest = &point;
  }
  return nearest;
}

int Room::GetNextCharacterBerserkSpawnpointIndex(int current) const {
  std::vector<int> beside;
  for (const int next : CharacterSpawnpoints.at(size_t(PlayerStartingSpawnpointIndex)).ConnectedSpawnpoints) {
    if (next >= 0 && next != current) beside.push_back(next);
  }
  return beside.empty() ? -1 : beside[size_t(dice().whole(0, int(beside.size())))];
}

namespace {
const std::vector<Ref<CharacterInstance>>& everybody() {
  static const std::vector<Ref<CharacterInstance>> nobody;
  const auto run = Binder::GameState.ActiveDungeon;
  return run && run->ActiveRoom ? run->ActiveRoom->ActiveCharacters : nobody;
}

bool isEnemyOf(const CharacterInstance& reference, const CharacterInstance& other) {
  if (other.IsDead || &other == &reference || reference.isFriendlyTowards(other)) return false;
  return reference.IsBoss || !other.IsMonster || other.IsPrimaryPlayerCharacter();
}
}  // namespace

std::vector<Ref<CharacterInstance>> getEnemiesWithinRadius(const CharacterInstance& reference, Vector3 point,
                                                           float radius) {
  std::vector<Ref<CharacterInstance>> found;
  for (auto& other : everybody()) {
    if (other && isEnemyOf(reference, *other) &&
        groundDistance(point, other->position()) <= radius + other->Radius()) {
      found.push_back(other);
    }
  }
  return found;
}

Ref<CharacterInstance> getClosestEnemyCharacter(const CharacterInstance& reference) {
  Ref<CharacterInstance> closest;
  float least = std::numeric_limits<float>::max();
  for (auto& other : everybody()) {
    if (!other || other->IsPet || !isEnemyOf(reference, *other)) continue;
    const float way = DistBetween(reference, *other) - other->Radius();
    if (way >= least) continue;
    least = way;
    closest = other;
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
  return spaceOf(scene).clearLine(from.position() + eyes, to.position() + eyes, LineOfSightLayerMask,
                                  to.PhysicsBody->capsule.get());
}

Vector3 calculateNearestEmptySpot(Scene& scene, Vector3 point, Vector3 preferredDirection,
                                  float maxFallbackDistance) {
  constexpr float emptySpotRadius = 1, fallbackStep = 1;
  if (const auto ground = navigationOf(scene).nearest(point, maxFallbackDistance)) return *ground;
  Vector3 ahead = normalised(Vector3{preferredDirection.x, 0, preferredDirection.z});
  if (ahead == Vector3{}) ahead = Quaternion::around({0, 1, 0}, dice().between(0, 360)) * Vector3{0, 0, 1};
  for (float ring = 0; ring < maxFallbackDistance; ring += fallbackStep) {
    for (int angle = 0; angle < 360; angle += 45) {
      const Vector3 spot = point + Quaternion::around({0, 1, 0}, float(angle)) * ahead * ring;
      if (!spaceOf(scene).anythingWithin(spot, emptySpotRadius, EmptySpotLayerMask)) return spot;
    }
  }
  return point;
}
}  // namespace GameLogic
