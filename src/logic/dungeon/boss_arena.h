#pragma once
#include "engine/scene/component.h"
#include "logic/dungeon/room.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
// Walls across the street on both sides of a boss, during the fight. After a defeat they stay: the squad can
// still be revived.
class BossArenaBoundary : public Component {
 public:
  bool isShown() const;

  FIELDS(m_colliders)
  COMPONENT(BossArenaBoundary)

 private:
  void enabled() override;
  void disabled() override;
  void onShowBossArena(Vector3 location);
  void onGameplayStateChanged(GameplayState from, GameplayState to);
  void onRoomCompleted(Ref<Room>);
  void hide();
  bool hideBoundaryIfShown();  // returns false if the walls were hidden already
  void moveAllInside();

  Ref<SceneObject> m_colliders;  // the parent of the walls
};
}  // namespace GameLogic
