#include "fight/dungeon/street.h"

#include <algorithm>
#include <array>

#include "engine/content/resources.h"
#include "engine/scene/scene_object.h"
#include "engine/space/collider.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::DistrictDefinition;
using enum data::CardinalDirectionType;

namespace {
constexpr float outerPointOffset = 8.25f;  // metres from the middle of a tile to its outer spawn points
constexpr float frenzyInset = 3.5f;        // metres by which outer spawn points are moved inwards in a frenzy
constexpr float wide = streetWidth, deep = 1;

// The indices of a tile's spawn points: at[fromWest][fromSouth], both from 0 to 2; -1 if there is none.
struct TilePlaces {
  int at[3][3];
};

// One side of a tile, where a road can lead to the next tile.
struct TileSide {
  data::CardinalDirectionType road;  // the direction in which the road leaves the tile
  int fromWest, fromSouth;  // column and row, from 0 to 2, of the spawn point where the road leaves the tile
  size_t slot;              // index in Spawnpoint::ConnectedSpawnpoints: 0 west, 1 north, 2 south, 3 east
};
constexpr std::array<TileSide, 4> sides{
    {{West, 0, 1, 0}, {North, 1, 2, 1}, {South, 1, 0, 2}, {East, 2, 1, 3}}};

void connect(std::vector<Spawnpoint>& points, int from, int to, size_t slot) {
  if (from < 0 || to < 0) return;
  points[size_t(from)].ConnectedSpawnpoints[slot] = to;
  points[size_t(to)].ConnectedSpawnpoints[3 - slot] = from;
}

// For each road in the direction `ahead`, adds one long collider. Things that slide along the road could get
// caught on the edges between short colliders.
void addRoadColliders(SceneObject& parent, const DistrictDefinition& district,
                      data::CardinalDirectionType ahead) {
  const auto leaves = [&](size_t tile, data::CardinalDirectionType way) {
    auto& data = district.m_tiles[tile];
    return roadExits(data.m_tileType, data.m_rotationType).HasCardinalDirection(way);
  };
  const auto back = data::opposite(ahead);
  for (size_t first = 0; first < district.m_tiles.size(); ++first) {
    if (district.tileConnectedByRoad(first, back) >= 0 || (!leaves(first, ahead) && !leaves(first, back)))
      continue;
    size_t last = first;
    while (district.tileConnectedByRoad(last, ahead) >= 0)
      last = size_t(district.tileConnectedByRoad(last, ahead));
    const Vector3 way = ahead == North ? Vector3{0, 0, 1} : Vector3{1, 0, 0};
    const auto end = [&](size_t tile, data::CardinalDirectionType to) {
      return way * (leaves(tile, to) ? data::tileSize / 2 : wide / 2);
    };
    const Vector3 from = district.centreOfTile(first) - end(first, back),
                  to = district.centreOfTile(last) + end(last, ahead);
    SceneObject& ground = parent.addChild("Ground");
    ground.layer = Layer::Ground;
    ground.setPosition((from + to) / 2 - Vector3{0, deep / 2, 0});
    ground.add<Collider>().size =
        to - from + Vector3{ahead == North ? wide : 0, deep, ahead == North ? 0 : wide};
  }
}
}  // namespace

std::shared_ptr<const DistrictDefinition> layoutOfDistricts(bool inFrenzy) {
  constexpr int usual = 5, frenzy = 6;  // places of the two layouts in the table
  const auto& rows = database<data::DistrictDatabase>();
  const auto* row = rows.GetDefinitionByIndex(std::min(inFrenzy ? frenzy : usual, rows.Count() - 1));
  return std::make_shared<DistrictDefinition>(
      resources().load<DistrictDefinition>(row->m_districtDefinition));
}

std::vector<Spawnpoint> spawnpointsOn(const DistrictDefinition& district, bool inFrenzy) {
  std::vector<Spawnpoint> points;
  std::vector<TilePlaces> tiles(district.m_tiles.size());
  const float way = inFrenzy ? outerPointOffset - frenzyInset : outerPointOffset;
  for (size_t tile = 0; tile < tiles.size(); ++tile) {
    auto& data = district.m_tiles[tile];
    auto& at = tiles[tile].at;
    for (int fromWest = 0; fromWest < 3; ++fromWest) {
      for (int fromSouth = 0; fromSouth < 3; ++fromSouth) {
        const bool open = canStandOn(data.m_tileType, data.m_rotationType, fromWest, fromSouth);
        at[fromWest][fromSouth] = open ? int(points.size()) : -1;
        if (!open) continue;
        const bool middle = fromWest == 1 && fromSouth == 1;
        points.push_back({.WorldPt = district.centreOfTile(tile) +
                                     Vector3{float(fromWest - 1) * way, 0, float(fromSouth - 1) * way},
                          .IsBoss = middle && data.m_isBossSpawnpoint,
                          .IsPlayer = middle && data.m_isPlayerSpawnpoint});
      }
    }
    for (auto& side : sides) connect(points, at[1][1], at[side.fromWest][side.fromSouth], side.slot);
  }
  for (size_t tile = 0; tile < tiles.size(); ++tile) {
    for (auto& side : sides) {
      const int next = district.tileConnectedByRoad(tile, side.road);
      if (next < 0) continue;
      connect(points, tiles[tile].at[side.fromWest][side.fromSouth],
              tiles[size_t(next)].at[2 - side.fromWest][2 - side.fromSouth], side.slot);
    }
  }
  return points;
}

void addWalkableGround(SceneObject& parent, const DistrictDefinition& district) {
  addRoadColliders(parent, district, North);
  addRoadColliders(parent, district, East);
}
}  // namespace GameLogic
