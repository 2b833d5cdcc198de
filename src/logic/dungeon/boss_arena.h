#pragma once
#include "engine/scene/component.h"
#include "logic/dungeon/room.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
// The walls that close the street round a boss, from his entrance until he falls or the run leaves him.
// Behind them nobody walks, and whoever was there is fetched.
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
  bool hideBoundary();  // unless they are gone
  void moveAllInside();

  Ref<SceneObject> m_colliders;  // one below it for each wall
};
}  // namespace GameLogic
