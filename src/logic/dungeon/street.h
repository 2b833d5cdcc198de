#pragma once
#include <vector>

#include "logic/dungeon/spawn_path.h"

class SceneObject;

namespace GameLogic {
// The places of a street: all markers below its root, each connected with its neighbours.
std::vector<Spawnpoint> readSpawnpoints(const SceneObject& street);
}  // namespace GameLogic
