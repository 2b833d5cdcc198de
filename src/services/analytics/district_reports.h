#pragma once
#include "engine/scene/component.h"
#include "logic/characters/fighter.h"
#include "logic/events/gameplay_events.h"

namespace GameLogic {
class ActiveDungeon;
class Room;
struct Kill;
}  // namespace GameLogic

namespace Service {
// Sends a statistics event after each fight for a district.
class DistrictReports : public Component {
 private:
  void enabled() override;
  void onKill(const GameLogic::Kill&);
  void onBuildingDestroyed(Ref<SceneObject>);
  void onPropDestroyed(Ref<SceneObject>);
  void onCharacterSwitched(GameLogic::Fighter);
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>) { onDistrictBegins(); }
  void onDistrictBegins();
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onAllEnemiesKilled(Ref<GameLogic::Room>);
  void onRoomCompleted(Ref<GameLogic::Room>);
  void sendLevelEnd(const GameLogic::Room&, bool allEnemiesKilled);

  bool m_isStreetTold = false;  // whether the victory in this street has been reported already
};
}  // namespace Service
