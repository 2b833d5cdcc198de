#pragma once
#include "logic/characters/fighter.h"
#include "view/characters/character_view_manager.h"
#include "view/room/room_camera.h"

namespace PlayerView {
// The stretch of city that is played, as it is seen: its camera and everybody in it.
class RoomView : public Component {
 public:
  Ref<PlayerView::RoomCamera> RoomCamera;
  Ref<PlayerView::CharacterViewManager> CharacterViewManager;

  Ref<CharacterView> getCharacterViewForCharacter(GameLogic::Fighter character) const {
    return CharacterViewManager->getCharacterViewForCharacter(character);
  }

  void onGroundClick(Vector3 contactPos);  // who fights goes there
  // Who may come in this run has been made, so that the first one does not falter
  bool GameplayPrewarmingCompleted() const { return !m_gameplayStart.running(); }

  // Behind a menu that shows a stage of its own.
  void HideRoomCamera(bool hideLights);
  void ShowRoomCamera();
  bool IsHidden() const { return !RoomCamera->MainCamera->isEnabled(); }

 private:
  void created() override;
  void enabled() override;
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onTouched(Ref<SceneObject> what);
  Routine<> gameplayStartRoutine(Ref<GameLogic::ActiveDungeon>);
  RoutineHandle m_gameplayStart;
};
}  // namespace PlayerView
