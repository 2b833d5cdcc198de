#pragma once
#include <array>
#include <vector>

#include "data/enums/dungeon.h"
#include "engine/scene/vector.h"

namespace GameLogic {
using data::CardinalDirectionType;

// A place where defenders, bosses or the player's monsters appear.
struct Spawnpoint {
  Vector3 WorldPt;
  Quaternion WorldRot;
  bool IsBoss = false, IsPlayer = false;
  // Indices of the spawn points that are connected with this one, at most one on each side; -1: none.
  std::array<int, 4> ConnectedSpawnpoints{-1, -1, -1, -1};

  // Returns the index of a connected spawn point: the first for `connectionIndex` 0, the second for 1. -1 if
  // there is none.
  int GetAvailableSpawnPointByIndex(int connectionIndex) const;
};

// Chooses where the next group of defenders waits. The path leads ahead, and turns round only at a dead end.
class SpawnPath {
 public:
  // The path through the spawn points leads in this direction or sideways. At a dead end, the value changes
  // to the opposite direction.
  CardinalDirectionType PlayerMovementDirection = CardinalDirectionType::MAX;

  void ResetSpawnpointPathing() { m_currentPath.clear(); }
  // Makes the random choices the same each time the player starts in this district.
  void seedWithDistrict(int number) { m_state = static_cast<uint32_t>(number) + 42; }
  // Returns the index of the next spawn point on the path, after skipping `spacing` others, or fewer if the
  // path ends; -1 if there is none.
  int GetNextCharacterSpawnpointIndex(const std::vector<Spawnpoint>&, int current, int spacing);

 private:
  int step(const std::vector<Spawnpoint>&, int current);
  int goToUnvisitedPoint(const std::vector<Spawnpoint>&, int from, int steps);

  uint32_t m_state = 42;
  std::vector<int> m_currentPath;
};
}  // namespace GameLogic
