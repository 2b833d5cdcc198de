#pragma once
#include "data/enums/dungeon.h"
#include "data/world/city_scene.h"

// A district consists of square tiles, in rows from south to north, each from west to east. The middle of the
// first tile is the world's origin.
namespace data {
constexpr float tileSize = 25;

ENUM(TileRotationType, None, Rotation_0, Rotation_90, Rotation_180, Rotation_270)

// The sides of a tile on which roads leave it. Despite the name, this is no rotation.
struct DistrictTileRotations {
  bool North = false, East = false, West = false, South = false;

  void Rotate();  // turns the directions by 90 degrees: north becomes east
  bool HasCardinalDirection(CardinalDirectionType) const;
  static CardinalDirectionType Rotate(CardinalDirectionType);
  friend bool operator==(const DistrictTileRotations&, const DistrictTileRotations&) = default;
};
DistrictTileRotations roadExits(TileType, TileRotationType);
CardinalDirectionType opposite(CardinalDirectionType);
float degreesOf(TileRotationType);

// Whether characters can stand on one of a tile's 3 x 3 parts. `fromWest` and `fromSouth` are 0, 1 or 2.
bool canStandOn(TileType, TileRotationType, int fromWest, int fromSouth);

struct DistrictDefinition {
  struct Dimensions {
    int x = 0, y = 0;  // size of the district, in tiles
    WORDS(x, y)
    FIELDS(x, y)
  };
  struct TileTypeDefinition {
    TileType m_tileType{};
    TileRotationType m_rotationType{};
    bool m_isPlayerSpawnpoint = false, m_isBossSpawnpoint = false;
    WORDS(m_tileType, m_rotationType)
    FIELDS(m_tileType, m_rotationType, m_isPlayerSpawnpoint, m_isBossSpawnpoint)
  };
  struct CityBlockSpawnData {
    CityBlockTemplate m_template{};
    Vector3 m_position;
    Quaternion m_rotation;
    bool m_randomRotation = true, m_isBossArena = false;
    WORDS(m_template)
    FIELDS(m_template, m_position, m_rotation, m_randomRotation, m_isBossArena)
  };
  Dimensions m_dimensions;
  std::vector<TileTypeDefinition> m_tiles;
  std::vector<CityBlockSpawnData> m_blockSpawnData;
  FIELDS(m_dimensions, m_tiles, m_blockSpawnData)

  void checkContent() const;  // throws if the number of tiles is wrong
  Vector3 centreOfTile(size_t tile) const;
  bool covers(Vector3 place) const;
  // Returns the next tile in this direction, if a road leads there; otherwise -1.
  int tileConnectedByRoad(size_t tile, CardinalDirectionType) const;
};
}  // namespace data
