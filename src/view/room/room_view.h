#pragma once
#include "player/characters/fighter.h"
#include "view/characters/character_view_manager.h"
#include "view/room/room_camera.h"

namespace PlayerView {
// Holds the camera of the fight and the views of all characters.
class RoomView : public Component {
 public:
  Ref<PlayerView::RoomCamera> RoomCamera;
  Ref<PlayerView::CharacterViewManager> CharacterViewManager;

  Ref<CharacterView> getCharacterViewForCharacter(GameLogic::Fighter character) const {
    return CharacterViewManager->getCharacterViewForCharacter(character);
  }

  void onGroundClick(Vector3 contactPos);  // sends the active monster to this place
  // False while the defenders' views are being created. If the fight started then, the game would stutter.
  bool GameplayPrewarmingCompleted() const { return !m_gameplayStart.running(); }

  // Stops drawing the fight, for a menu with its own 3D scene. `hideLights` also switches the sun off.
  void HideRoomCamera(bool hideLights);
  void ShowRoomCamera();
  bool IsHidden() const { return !RoomCamera->MainCamera->isEnabled(); }

 private:
  void created() override;
  void enabled() override;
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void sendMonsterToTouchedGround(Ref<SceneObject> touchedUi);
  Routine<> gameplayStartRoutine(Ref<GameLogic::ActiveDungeon>);
  RoutineHandle m_gameplayStart;
};
}  // namespace PlayerView
