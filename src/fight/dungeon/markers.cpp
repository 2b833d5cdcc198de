#include "fight/dungeon/markers.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene_object.h"

namespace GameLogic {
DEFINE_COMPONENT(MarkerSpawnPoint)

namespace {
// In metres. Spawn points that are farther apart than this are not connected.
constexpr float maxNeighbourDistance = 9;

void connect(std::vector<Spawnpoint>& points) {
  using enum data::CardinalDirectionType;
  for (auto& from : points) {
    for (size_t i = 0; i < points.size(); ++i) {
      const Vector3 way = points[i].WorldPt - from.WorldPt;
      if (&points[i] == &from || length(way) > maxNeighbourDistance) continue;
      const auto direction =
          std::abs(way.z) > std::abs(way.x) ? (way.z > 0 ? North : South) : (way.x > 0 ? East : West);
      from.ConnectedSpawnpoints[size_t(direction)] = int(i);
    }
  }
}

std::vector<Spawnpoint> placesOf(const std::vector<Ref<MarkerSpawnPoint>>& markers) {
  std::vector<Spawnpoint> points;
  for (auto& marker : markers) {
    points.push_back({.WorldPt = marker->object().position(),
                      .WorldRot = marker->object().rotation(),
                      .IsBoss = marker->IsBoss,
                      .IsPlayer = marker->IsPlayer});
  }
  connect(points);
  return points;
}
}  // namespace

std::vector<Spawnpoint> readSpawnpoints(const SceneObject& room) {
  return placesOf(room.findAllWithin<MarkerSpawnPoint>());
}

std::vector<Spawnpoint> readSpawnpointsSortedByName(const SceneObject& room) {
  auto markers = room.findAllWithin<MarkerSpawnPoint>();
  std::ranges::sort(markers, {}, [](auto& marker) { return marker->object().name; });
  return placesOf(markers);
}
}  // namespace GameLogic
