#pragma once
#include "data/enums/dungeon.h"
#include "engine/scene/component.h"

namespace GameLogic {
// A place in a layout that is laid with a tile of the dungeon's theme. What its maker sees there until then
// is its child RoomBuilderContent.
class DungeonBlock : public Component {
 public:
  data::DungeonBlockType BlockType{};  // UNSPECIFIED: it stays empty
  bool DontSpawnDecosAbove = false;    // as the tile that lies here says

  void load(data::DungeonThemeType, bool isTutorialDungeon);  // in place of the one that lies there
  void unload();

  FIELDS(BlockType, DontSpawnDecosAbove)
  COMPONENT(DungeonBlock)

 private:
  Ref<SceneObject> m_tile;
};
}  // namespace GameLogic
