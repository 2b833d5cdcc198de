#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "logic/dungeon/spawn_path.h"

namespace GameLogic {
// A place in a street where groups arrive, where a boss can come, or where the player's monster begins.
class MarkerSpawnPoint : public Component {
 public:
  bool IsBoss = false, IsPlayer = false;
  FIELDS(IsBoss, IsPlayer)
  COMPONENT(MarkerSpawnPoint)
};

// The places of a room that was drawn by hand: all markers below its root, each connected with its
// neighbours.
std::vector<Spawnpoint> readSpawnpoints(const SceneObject& room);
std::vector<Spawnpoint> readSpawnpointsByName(const SceneObject& room);  // in the order of their names
}  // namespace GameLogic
