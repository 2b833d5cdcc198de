#pragma once
#include "data/enums/dungeon.h"
#include "engine/scene/component.h"

namespace GameLogic {
// A place in the layout of a room, which gets a random floor tile of the room's theme. Its child
// RoomBuilderContent is only a preview for those who edit the layout.
class DungeonBlock : public Component {
 public:
  data::DungeonBlockType BlockType{};  // UNSPECIFIED: it gets no tile
  bool DontSpawnDecosAbove = false;    // set by the tile that lies here

  void load(data::DungeonThemeType, bool isTutorialDungeon);  // replaces the present tile
  void unload();

  FIELDS(BlockType, DontSpawnDecosAbove)
  COMPONENT(DungeonBlock)

 private:
  Ref<SceneObject> m_tile;
};
}  // namespace GameLogic
