#pragma once
#include <vector>

#include "data/enums/dungeon.h"

// With what the rooms of a dungeon are dressed, by its theme.
namespace App::ConfigDungeonRooms {
using namespace data;

struct Tile {
  static constexpr std::string_view table = "Data/Config/DungeonBlocks";
  ResourcePath prefab;
  DungeonThemeType theme{};
  DungeonBlockType type{};
  int weight = 100;
  bool isObstacle = false;      // nobody walks over it, and no beginner meets it
  bool lockRotation = false;    // others lie one of four ways
  bool keepsDecosAway = false;  // nothing stands on it
  WORDS(prefab)
  FIELDS(prefab, theme, type, weight, isObstacle, lockRotation, keepsDecosAway)
};
const std::vector<Tile>& DUNGEON_BLOCK_POOLS();

// How often a place for such a thing is taken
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

// The fog or sea below its rooms; empty if there is none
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
                           ROOM_LAYOUT_RESOURCE_PATH = "JDW/RoomLayouts",
                           DEFAULT_DUNGEON_LAYOUT = "Layout005_001";
}  // namespace App::ConfigDungeonRooms
