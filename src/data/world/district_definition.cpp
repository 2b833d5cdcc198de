#include "data/world/district_definition.h"

#include <stdexcept>

#include "engine/content/check.h"

namespace data {
using enum CardinalDirectionType;

namespace {
const bool registeredAtStart = registerRecordToCheck<DistrictDefinition>("Districts/Layouts/");

DistrictTileRotations exitsOf(TileType type) {
  using enum TileType;
  switch (type) {
    case TwoWay:
    case TwoWayBoss: return {.North = true, .South = true};
    case TwoWayP:
    case TwoWayPBoss: return {.West = true, .South = true};
    case ThreeWay:
    case ThreeWayBoss: return {.East = true, .West = true, .South = true};
    case FourWay:
    case FourWayBoss: return {true, true, true, true};
    case None:
    case NoRoads: break;
  }
  return {};
}

int quarterTurns(TileRotationType rotation) {
  return rotation == TileRotationType::None ? 0 : static_cast<int>(rotation) - 1;
}
}  // namespace

void DistrictTileRotations::Rotate() { *this = {.North = West, .East = North, .West = South, .South = East}; }

bool DistrictTileRotations::HasCardinalDirection(CardinalDirectionType direction) const {
  switch (direction) {
    case CardinalDirectionType::North: return North;
    case CardinalDirectionType::East: return East;
    case CardinalDirectionType::West: return West;
    case CardinalDirectionType::South: return South;
    case MAX: break;
  }
  return false;
}

CardinalDirectionType DistrictTileRotations::Rotate(CardinalDirectionType direction) {
  switch (direction) {
    case CardinalDirectionType::North: return CardinalDirectionType::East;
    case CardinalDirectionType::East: return CardinalDirectionType::South;
    case CardinalDirectionType::South: return CardinalDirectionType::West;
    case CardinalDirectionType::West: return CardinalDirectionType::North;
    case MAX: break;
  }
  return MAX;
}

CardinalDirectionType opposite(CardinalDirectionType direction) {
  return DistrictTileRotations::Rotate(DistrictTileRotations::Rotate(direction));
}

DistrictTileRotations roadExits(TileType type, TileRotationType rotation) {
  DistrictTileRotations exits = exitsOf(type);
  for (int i = 0; i < quarterTurns(rotation); ++i) exits.Rotate();
  return exits;
}

float degreesOf(TileRotationType rotation) { return 90.f * float(quarterTurns(rotation)); }

bool canStandOn(TileType type, TileRotationType rotation, int fromWest, int fromSouth) {
  if (type == TileType::None || type == TileType::NoRoads) return true;
  // On a tile with roads, characters can stand only in the middle, and where a road leads out.
  const auto exits = roadExits(type, rotation);
  if (fromWest == 1) return fromSouth == 1 || (fromSouth == 0 ? exits.South : exits.North);
  return fromSouth == 1 && (fromWest == 0 ? exits.West : exits.East);
}

void DistrictDefinition::checkContent() const {
  const size_t wanted = size_t(m_dimensions.x) * size_t(m_dimensions.y);
  if (wanted == 0 || m_tiles.size() != wanted)
    throw std::runtime_error("a district of " + std::to_string(m_dimensions.x) + " by " +
                             std::to_string(m_dimensions.y) + " has " + std::to_string(m_tiles.size()) +
                             " tiles");
}

Vector3 DistrictDefinition::centreOfTile(size_t tile) const {
  const auto columns = size_t(m_dimensions.x);
  return {float(tile % columns) * tileSize, 0, float(tile / columns) * tileSize};
}

bool DistrictDefinition::covers(Vector3 place) const {
  const float x = place.x / tileSize + 0.5f, z = place.z / tileSize + 0.5f;
  return x >= 0 && x <= float(m_dimensions.x) && z >= 0 && z <= float(m_dimensions.y);
}

int DistrictDefinition::tileConnectedByRoad(size_t tile, CardinalDirectionType direction) const {
  const int columns = m_dimensions.x, column = int(tile) % columns;
  int next = int(tile);
  switch (direction) {
    case North: next += columns; break;
    case South: next -= columns; break;
    case East: next = column + 1 < columns ? next + 1 : -1; break;
    case West: next = column > 0 ? next - 1 : -1; break;
    case MAX: next = -1;
  }
  if (next < 0 || next >= int(m_tiles.size())) return -1;
  const auto leaves = [&](const TileTypeDefinition& from, CardinalDirectionType way) {
    return roadExits(from.m_tileType, from.m_rotationType).HasCardinalDirection(way);
  };
  return leaves(m_tiles[tile], direction) && leaves(m_tiles[size_t(next)], opposite(direction)) ? next : -1;
}
}  // namespace data
