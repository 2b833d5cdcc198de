#pragma once
#include <functional>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/layers.h"
#include "engine/scene/ref.h"
#include "logic/dungeon/spawn_path.h"

class Scene;

namespace GameLogic {
class CharacterInstance;
class Projectile;

ENUM(RoomEndCondition, NORMAL_COMPLETION, FAIL, BERSERK_COMPLETION, BOSS_FORFEIT)
ENUM(BossSummonMethod, UNSPECIFIED, Player, Frenzy, BossTrain, AutoSummonCompletedBossesToggle, WildBoss)

// The stretch of city where a run is, and everybody in it.
class Room : public Referable {
 public:
  std::vector<Ref<CharacterInstance>> ActiveCharacters;  // in the order in which they came; the dead, too
  std::vector<Ref<Projectile>> ActiveProjectiles;
  std::vector<Spawnpoint> CharacterSpawnpoints;
  int PlayerStartingSpawnpointIndex = 0;
  SpawnPath Path;

  bool MainBossSummoned = false;
  BossSummonMethod BossSummonedWith{};
  bool CompletionTriggered = false;  // won or lost: nobody else comes
  RoomEndCondition EndCondition = RoomEndCondition::FAIL;

  int numberOfCharactersAlive() const;
  int numberOfBossesAlive() const;
  int numberOfDecoyClonesAlive() const;
  // The nearest one at which a boss can come without landing on the monster; none if there is none.
  const Spawnpoint* getBossSpawnpoint(Vector3 monster) const;
  // Beside where the player begins, but not there again.
  int GetNextCharacterBerserkSpawnpointIndex(int current) const;

 private:
  int numberAlive(const std::function<bool(const CharacterInstance&)>&) const;
};

// ---- who is near. Distances are seen from above

// Those who live, and whom the reference fights, within reach of a point. Of the player's monsters only the
// one that fights now counts, except for bosses.
std::vector<Ref<CharacterInstance>> getEnemiesWithinRadius(const CharacterInstance& reference, Vector3 point,
                                                           float radius);
Ref<CharacterInstance> getClosestEnemyCharacter(const CharacterInstance& reference);
bool characterWithinAttackDistance(const CharacterInstance& attacker, const CharacterInstance& target);
bool lineOfSightCharacterToCharacter(const CharacterInstance& from, const CharacterInstance& to);

// The nearest place on the ground; if there is none, the nearest where nothing of the mask stands, searched
// in rings that begin in the preferred direction.
Vector3 calculateNearestEmptySpot(Scene&, Vector3 point, Vector3 preferredDirection,
                                  float maxFallbackDistance);
}  // namespace GameLogic
