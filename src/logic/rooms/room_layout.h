#pragma once
#include "data/enums/dungeon.h"
#include "engine/fields/fields.h"
#include "engine/scene/component.h"

namespace GameLogic {
// What stands in a themed room before it is dressed: floors, places for things, and markers where somebody
// arrives. The layouts are templates.
class RoomLayout : public Component {
 public:
  FreeText Id;
  bool RandomHeroSpawnpoint = true;

  void load();  // in place of what stands there
  void clear();
  // Tiles and things of the theme, above its fog or sea. A beginner meets no obstacles.
  void dress(data::DungeonThemeType, bool isTutorialDungeon);

  FIELDS(Id, RandomHeroSpawnpoint)
  COMPONENT(RoomLayout)

 private:
  Ref<SceneObject> m_placed, m_fog;
};
}  // namespace GameLogic
