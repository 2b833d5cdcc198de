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
// Tells how each fight for a district has ended, and counts what belongs to it: who fought for how long, and
// what fell.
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
  void levelEnded(const GameLogic::Room&, bool allEnemiesKilled);

  bool m_isStreetTold = false;  // that it is clear: only its boss is still to be told of
};
}  // namespace Service
