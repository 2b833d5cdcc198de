#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/ref.h"
#include "fight/dungeon/spawn_path.h"
#include "player/characters/fighter.h"

namespace data {
struct DistrictDefinition;
}

namespace GameLogic {
class DungeonBoost;
class Projectile;

ENUM(RoomEndCondition, NORMAL_COMPLETION, FAIL, BERSERK_COMPLETION, BOSS_FORFEIT)
ENUM(BossSummonMethod, UNSPECIFIED, Player, Frenzy, BossTrain, AutoSummonCompletedBossesToggle, WildBoss)

// The part of the city in which a run takes place, and everything in it.
class Room : public Referable {
 public:
  std::shared_ptr<const data::DistrictDefinition> District;  // the layout of the streets
  bool IsForFrenzy = false;  // whether the streets have the layout for a frenzy
  bool IsTest = false;       // loaded by CmdLoadTestScene()
  // The characters in the room, the oldest first; also dead ones, and hidden monsters of the squad.
  std::vector<Fighter> ActiveCharacters;
  std::vector<Ref<Projectile>> ActiveProjectiles;
  std::vector<Ref<DungeonBoost>> ActiveDungeonBoosts;
  std::vector<Spawnpoint> CharacterSpawnpoints;
  int PlayerStartingSpawnpointIndex = 0;
  SpawnPath Path;

  bool MainBossSummoned = false;
  BossSummonMethod BossSummonedWith{};
  bool CompletionTriggered = false;  // the fight is won or lost: no more defenders appear
  RoomEndCondition EndCondition = RoomEndCondition::FAIL;

  // Marks the fight as not over, and the boss as not called yet.
  void resetBossAndCompletion();

  int numberOfCharactersAlive() const;
  int numberOfBossesAlive() const;
  int numberOfDecoyClonesAlive() const;
  // Returns how many living characters are friends of this one, without itself and without bosses.
  int numberOfFriendlyCharactersAlive(const CharacterInstance&) const;
  const Spawnpoint* getBossSpawnpoint() const;  // the first one; null if there is none
  // Returns which spawn point the next defenders use during a frenzy, never `current`; -1 if there is no
  // other.
  int GetNextCharacterBerserkSpawnpointIndex(int current) const;

 private:
  int numberAlive(const std::function<bool(const CharacterInstance&)>&) const;
};
}  // namespace GameLogic
