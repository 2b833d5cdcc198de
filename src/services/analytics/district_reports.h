#pragma once
#include "engine/scene/component.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_events.h"

namespace GameLogic {
class ActiveDungeon;
class Room;
struct Kill;
}  // namespace GameLogic

namespace Service {
// Sends a statistics event after each fight for a district, with details such as the result and how long each
// monster fought.
class DistrictReports : public Component {
 private:
  void enabled() override;
  void onKill(const GameLogic::Kill&);
  void onBuildingDestroyed(Ref<SceneObject>);
  void onPropDestroyed(Ref<SceneObject>);
  void onCharacterSwitched(GameLogic::Fighter);
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>) { startMeasuringDistrict(); }
  void startMeasuringDistrict();
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onAllEnemiesKilled(Ref<GameLogic::Room>);
  void onRoomCompleted(Ref<GameLogic::Room>);
  void sendLevelEnd(const GameLogic::Room&, bool allEnemiesKilled);
};
}  // namespace Service
