#include "data/config/dungeon_rooms.h"

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace App::ConfigDungeons {
namespace {
const bool registeredAtStart = registerTableToCheck<Tile>(Tile::table);
}

const std::vector<Tile>& DUNGEON_BLOCK_POOLS() {
  static const auto tiles = resources().table<Tile>(Tile::table);
  return tiles;
}
}  // namespace App::ConfigDungeons
