#pragma once
#include "data/enums/dungeon.h"
#include "data/world/city_scene.h"

// How the streets and blocks of a district lie. Tiles of 25 units stand in rows from the south, each row from
// the west; the first one has its middle at the world's origin.
namespace data {
constexpr float tileSize = 25;

ENUM(TileRotationType, None, Rotation_0, Rotation_90, Rotation_180, Rotation_270)

// In which directions roads leave a tile.
struct DistrictTileRotations {
  bool North = false, East = false, West = false, South = false;

  void Rotate();  // a quarter turn clockwise
  bool HasCardinalDirection(CardinalDirectionType) const;
  static CardinalDirectionType Rotate(CardinalDirectionType);
  friend bool operator==(const DistrictTileRotations&, const DistrictTileRotations&) = default;
};
DistrictTileRotations roadExits(TileType, TileRotationType);
CardinalDirectionType opposite(CardinalDirectionType);
float degreesOf(TileRotationType);

// A tile has three by three parts. Rows count eastwards, columns northwards. On the open ones somebody may
// stand: the middle, and towards each road that leaves.
bool isOpen(TileType, TileRotationType, int row, int column);

struct DistrictDefinition {
  struct Dimensions {
    int x = 0, y = 0;  // columns, rows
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

  void checkContent() const;  // throws if tiles are missing
  Vector3 placeOf(size_t tile) const;
  bool covers(Vector3 place) const;
  // The tile to which a road leads that both share; -1 if there is none.
  int linked(size_t tile, CardinalDirectionType) const;
};
}  // namespace data
