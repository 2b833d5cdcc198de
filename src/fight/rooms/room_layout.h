#pragma once
#include "data/enums/dungeon.h"
#include "engine/fields/fields.h"
#include "engine/scene/component.h"

namespace GameLogic {
// Builds a themed room from a template, with random floor tiles and decorations. Only a preview uses it yet.
class RoomLayout : public Component {
 public:
  FreeText Id;
  bool RandomHeroSpawnpoint = true;

  void load();  // places the layout that `Id` names, and removes the old one
  void clear();
  // Adds floor tiles, decorations and fog of this theme. The tutorial's room gets no obstacles.
  void addThemeContent(data::DungeonThemeType, bool isTutorialDungeon);

  FIELDS(Id, RandomHeroSpawnpoint)
  COMPONENT(RoomLayout)

 private:
  Ref<SceneObject> m_placed, m_fog;
};
}  // namespace GameLogic
