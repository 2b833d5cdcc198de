#pragma once
#include "engine/scene/component.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
class Room;

// One street in which the player's squad fights its way through the districts, one after the other, without
// ever leaving it. A district that is lost begins again.
class TrainingGround : public Component {
  void enabled() override;
  void begin();
  Routine<> play();
  Routine<> callBoss();
  Routine<> presentBoss();
  void enterDistrict();
  void onStateChanged(GameplayState from, GameplayState to);

  std::shared_ptr<Room> m_street;
  RoutineHandle m_run, m_boss;
};

// The points of all markers below this object, each connected with its neighbours.
struct Spawnpoint;
std::vector<Spawnpoint> readSpawnpoints(const SceneObject& street);
}  // namespace GameLogic
