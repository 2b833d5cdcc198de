#pragma once
#include "engine/motion/tween.h"
#include "engine/picture/cameras/camera_rig.h"
#include "player/characters/fighter.h"

namespace PlayerView {
class VirtualCameraController;

// Aims the camera that shows how a boss fight has ended. Each function changes to this camera. The
// transitions in flow/ call them, and decide what happens when. Belongs on the object of
// VirtualCameraController, whose stopDeathCamera() changes back.
class BossFightEnding : public Component {
 public:
  using Character = GameLogic::CharacterInstance;

  // Cuts to the falling boss. The leader must already stand beside it. `ahead`: the direction along the
  // street from the boss to the camera.
  void cutToFallingBoss(Character& boss, Vector3 ahead);
  // Moves within `moves` seconds to the squad that leaps in front of the boss, and comes nearer until
  // `seconds` are over.
  void moveToCheeringSquad(const Character& boss, Vector3 ahead, double moves, double seconds);
  // Turns to the falling boss, from the side where the camera stands now.
  void turnToFallingBoss(const Character& boss);
  // Cuts to the last monster that falls, and to the boss behind it that has won and turns to the camera. Then
  // comes slowly nearer. `fallen`: position of that monster. `ahead`: the direction along the street from the
  // boss to the monster and the camera.
  void showWinningBoss(Character& boss, Vector3 fallen, Vector3 ahead);
  // Whether the active monster is near the left or right edge of the screen, or behind the buttons.
  bool isMonsterNearEdge() const;

  // Returns how many metres high the leader leaps while the squad cheers; 0 if it stays on the ground. Above
  // two others, its face is visible between theirs.
  static float heightOfCheeringLeader();

 private:
  void created() override;
  // Changes to the camera, and lets it look at the point `heart`.
  void lookAt(Vector3 heart, Vector3 cameraOffset);

  Ref<VirtualCameraController> m_controller;
  Ref<VirtualCamera> m_camera;
  Ref<SceneObject> m_target;           // the point at which the camera looks
  float m_usualHeightOnScreen = 0.5f;  // where the screen shows this point, as a share of its height
  Tween m_movement;
};
}  // namespace PlayerView
