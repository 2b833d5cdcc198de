#pragma once
#include <memory>
#include <vector>

#include "data/world/district_definition.h"
#include "logic/dungeon/spawn_path.h"

class SceneObject;

namespace GameLogic {
constexpr float streetWidth = 6.8f;  // where the feet of whoever walks may be

// How the streets of a district lie. Neighbours lie differently, and in frenzy all alike.
std::shared_ptr<const data::DistrictDefinition> layoutOfDistrict(int number, bool inFrenzy);

// Everywhere on the streets where somebody may arrive, each place connected with those beside it on the road.
// In frenzy they lie nearer to the middles of the tiles.
std::vector<Spawnpoint> spawnpointsOn(const data::DistrictDefinition&, bool inFrenzy);

// The ground of the streets, from kerb to kerb. Nobody walks beyond it.
void layGround(SceneObject& parent, const data::DistrictDefinition&);
}  // namespace GameLogic
