#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/ref.h"
#include "logic/characters/fighter.h"
#include "logic/dungeon/spawn_path.h"

namespace data {
struct DistrictDefinition;
}

namespace GameLogic {
class DungeonBoost;
class Projectile;

ENUM(RoomEndCondition, NORMAL_COMPLETION, FAIL, BERSERK_COMPLETION, BOSS_FORFEIT)
ENUM(BossSummonMethod, UNSPECIFIED, Player, Frenzy, BossTrain, AutoSummonCompletedBossesToggle, WildBoss)

// The stretch of city where a run is, and everybody in it.
class Room : public Referable {
 public:
  std::shared_ptr<const data::DistrictDefinition> District;  // how its streets lie
  bool IsForFrenzy = false;                                  // they do so for a squad that rages
  bool IsTest = false;                                       // makers try things here
  std::vector<Fighter> ActiveCharacters;                     // in the order in which they came; the dead, too
  std::vector<Ref<Projectile>> ActiveProjectiles;
  std::vector<Ref<DungeonBoost>> ActiveDungeonBoosts;
  std::vector<Spawnpoint> CharacterSpawnpoints;
  int PlayerStartingSpawnpointIndex = 0;
  SpawnPath Path;

  bool MainBossSummoned = false;
  BossSummonMethod BossSummonedWith{};
  bool CompletionTriggered = false;  // won or lost: nobody else comes
  RoomEndCondition EndCondition = RoomEndCondition::FAIL;

  void resetFloor();  // before the next district is fought for here

  int numberOfCharactersAlive() const;
  int numberOfBossesAlive() const;
  int numberOfDecoyClonesAlive() const;
  int numberOfFriendlyCharactersAlive(const CharacterInstance&) const;  // at its side, without bosses
  // The nearest one at which a boss can come without landing on the monster; none if there is none.
  const Spawnpoint* getBossSpawnpoint(Vector3 monster) const;
  // Beside where the player begins, but not there again.
  int GetNextCharacterBerserkSpawnpointIndex(int current) const;

 private:
  int numberAlive(const std::function<bool(const CharacterInstance&)>&) const;
};
}  // namespace GameLogic
