#pragma once
#include "data/enums/dungeon.h"
#include "engine/scene/component.h"

namespace GameLogic {
// A place in a room for a random floor tile.
class DungeonBlock : public Component {
 public:
  static constexpr std::string_view INSTANCE_POSTFIX = "-BLOCKINSTANCE";  // ends the name of each placed tile
  data::DungeonBlockType BlockType{};  // UNSPECIFIED: the place gets no tile
  // If true, no random decoration is placed on this block. load() takes the value from the tile that it
  // chooses.
  bool DontSpawnDecosAbove = false;

  // Replaces the block's tile by a random one of its type and this theme. A tutorial dungeon gets no
  // obstacles.
  void load(data::DungeonThemeType, bool withoutObstacles);
  void unload();

  FIELDS(BlockType, DontSpawnDecosAbove)
  COMPONENT(DungeonBlock)

 private:
  Ref<SceneObject> m_tile;
};
}  // namespace GameLogic
