#pragma once
#include <array>
#include <vector>

#include "data/enums/dungeon.h"
#include "engine/scene/vector.h"

namespace GameLogic {
using data::CardinalDirectionType;

// Where groups arrive and monsters begin.
struct Spawnpoint {
  Vector3 WorldPt;
  Quaternion WorldRot;
  bool IsBoss = false, IsPlayer = false;
  std::array<int, 4> ConnectedSpawnpoints{-1, -1, -1, -1};  // by direction; -1: nothing there

  // Of those that are there, counted from 0; -1 behind the last.
  int GetAvailableSpawnPointByIndex(int index) const;
};

// The way on which the defenders wait for the monster: it wanders from point to point in the direction in
// which the player goes, comes back to none, and turns round where it ends. The same district has the same
// way each time.
class SpawnPath {
 public:
  CardinalDirectionType PlayerMovementDirection = CardinalDirectionType::MAX;  // MAX: any

  void ResetSpawnpointPathing() { m_currentPath.clear(); }
  void setDistrict(int number) { m_state = static_cast<uint32_t>(number) + 42; }
  // `spacing` and one more step from there; -1 if there is no way.
  int GetNextCharacterSpawnpointIndex(const std::vector<Spawnpoint>&, int current, int spacing);

 private:
  int step(const std::vector<Spawnpoint>&, int current);
  int walk(const std::vector<Spawnpoint>&, int from, int steps);

  uint32_t m_state = 42;
  std::vector<int> m_currentPath;
};
}  // namespace GameLogic
