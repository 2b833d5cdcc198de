#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "fight/dungeon/spawn_path.h"

namespace GameLogic {
// Marks where defenders, a boss or the player appear, in a street or room that was made by hand.
class MarkerSpawnPoint : public Component {
 public:
  bool IsBoss = false, IsPlayer = false;
  FIELDS(IsBoss, IsPlayer)
  COMPONENT(MarkerSpawnPoint)
};

// Returns the spawn points of a room that was made by hand, each connected with its neighbours.
std::vector<Spawnpoint> readSpawnpoints(const SceneObject& room);
// Returns the spawn points of a room that was made by hand, sorted by the names of their markers.
std::vector<Spawnpoint> readSpawnpointsSortedByName(const SceneObject& room);
}  // namespace GameLogic
