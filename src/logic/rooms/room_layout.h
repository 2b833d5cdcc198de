#pragma once
#include "data/enums/dungeon.h"
#include "engine/fields/fields.h"
#include "engine/scene/component.h"

namespace GameLogic {
// The parts of a themed room, such as its floor. The game does not use it yet.
class RoomLayout : public Component {
 public:
  FreeText Id;
  bool RandomHeroSpawnpoint = true;

  void load();  // places the layout that `Id` names, and removes the old one
  void clear();
  // Adds floor tiles, decorations and fog of this theme.
  void addThemeContent(data::DungeonThemeType, bool isTutorialDungeon);

  FIELDS(Id, RandomHeroSpawnpoint)
  COMPONENT(RoomLayout)

 private:
  Ref<SceneObject> m_placed, m_fog;
};
}  // namespace GameLogic
