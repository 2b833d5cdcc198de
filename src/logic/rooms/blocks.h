#pragma once
#include "data/enums/dungeon.h"
#include "engine/scene/component.h"

namespace GameLogic {
// A place for a random floor tile in a room.
class DungeonBlock : public Component {
 public:
  data::DungeonBlockType BlockType{};  // UNSPECIFIED: the place gets no tile
  bool DontSpawnDecosAbove = false;    // whether this floor tile must stay free of random decorations

  // Places a random tile of this theme; a tutorial dungeon gets no obstacles.
  void load(data::DungeonThemeType, bool isTutorialDungeon);
  void unload();

  FIELDS(BlockType, DontSpawnDecosAbove)
  COMPONENT(DungeonBlock)

 private:
  Ref<SceneObject> m_tile;
};
}  // namespace GameLogic
