#pragma once
#include <memory>
#include <vector>

#include "data/world/district_definition.h"
#include "fight/dungeon/spawn_path.h"

class SceneObject;

namespace GameLogic {
constexpr float streetWidth = 6.8f;  // metres from edge to edge of the road, on which characters walk

// Returns the layout of the streets. All districts have the same one, but a frenzy has its own.
std::shared_ptr<const data::DistrictDefinition> layoutOfDistricts(bool inFrenzy);

// Returns all spawn points of the streets, each connected with its neighbours along the road.
std::vector<Spawnpoint> spawnpointsOn(const data::DistrictDefinition&, bool inFrenzy);

// Adds the invisible ground of the roads. Characters can walk only on it.
void addWalkableGround(SceneObject& parent, const data::DistrictDefinition&);
}  // namespace GameLogic
