#pragma once
#include <array>
#include <string>
#include <vector>

#include "data/enums/dungeon.h"

// The parts from which dungeon rooms are built. Only the gallery shows such rooms, not the game itself.
namespace App::ConfigDungeons {
using namespace data;

struct Tile {
  static constexpr std::string_view table = "Data/Config/DungeonBlocks";
  ResourcePath prefab;
  DungeonThemeType theme{};
  DungeonBlockType type{};
  int weight = 100;
  bool isObstacle = false;      // characters cannot walk over this tile; the tutorial has no such tiles
  bool lockRotation = false;    // if true, the tile is not turned at random
  bool keepsDecosAway = false;  // if true, no random decorations are placed on this tile
  WORDS(prefab)
  FIELDS(prefab, theme, type, weight, isObstacle, lockRotation, keepsDecosAway)
};
const std::vector<Tile>& DUNGEON_BLOCK_POOLS();

// Returns the probability that a position for decorations of this category is used.
constexpr float DUNGEON_DECO_CATEGORY_SPAWN_PROBABILITY(DungeonDecoCategoryType category) {
  switch (category) {
    case DungeonDecoCategoryType::NONE: return 0;
    case DungeonDecoCategoryType::FloorDeco2B: return 0.4f;
    case DungeonDecoCategoryType::Pillar1B:
    case DungeonDecoCategoryType::Obstacle1B: return 0.5f;
    case DungeonDecoCategoryType::WallEntrance2B: return 0.75f;
    default: return 1;
  }
}

// Returns the template of the fog or sea below the rooms; empty if there is none.
constexpr std::string_view GetFogIdForTheme(DungeonThemeType theme) {
  switch (theme) {
    case DungeonThemeType::Theme001: return "JDW/Prefabs/Dungeon/CryptFog";
    case DungeonThemeType::Theme003: return "JDW/Prefabs/Dungeon/WinterSea";
    case DungeonThemeType::Egypt: return "JDW/Prefabs/Dungeon/SandSea";
    default: return {};
  }
}

constexpr std::string_view DUNGEON_DECO_RESOURCE_PATH = "JDW/Prefabs/DungeonDecos",
                           DUNGEON_ISLAND_RESOURCE_PATH = "JDW/DungeonIslands",
                           ROOM_LAYOUT_RESOURCE_PATH = "JDW/RoomLayouts";
// The layouts of all rooms except those of the tutorial.
inline const std::vector<std::string> DEFAULT_DUNGEON_LAYOUT_POOL{"Layout005_001"};
// The angles in degrees by which a floor tile can be turned.
constexpr std::array DUNGEON_BLOCK_RANDOMIZED_STARTING_ROTATION = {0.f, 90.f, 180.f, 270.f};
}  // namespace App::ConfigDungeons
