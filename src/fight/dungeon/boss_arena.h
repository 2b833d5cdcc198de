#pragma once
#include "engine/scene/component.h"
#include "fight/dungeon/room.h"
#include "player/events/gameplay_state.h"

namespace GameLogic {
// Metres from edge to edge of the ground on which characters walk near the boss: the street with its
// pavements. It is the width of Pavements in content/Districts/BossArena.txt.
constexpr float arenaWidth = 8.4f;

// During a boss fight, two walls close the street: one on each side of the place where the boss appeared.
// After a defeat of the squad they stay, because it can be revived and fight on.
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
  void moveAllToWalkableGround();

  Ref<SceneObject> m_colliders;  // the parent of the walls
};
}  // namespace GameLogic
