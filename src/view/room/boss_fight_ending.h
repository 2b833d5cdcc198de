#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "engine/picture/cameras/camera_rig.h"
#include "player/characters/fighter.h"

namespace PlayerView {
class VirtualCameraController;

// Aims the camera that shows the squad before a boss comes, and how the fight has ended. Each function
// changes to this camera. The transitions in flow/ call them, and decide what happens when. Belongs on the
// object of VirtualCameraController, whose stopDeathCamera() changes back.
class BossFightEnding : public Component {
 public:
  using Character = GameLogic::CharacterInstance;

  // How high the cheering leader leaps, as a share of its height.
  static constexpr float leapOfWinner = 0.3f;

  // Cuts to the whole squad, and comes slowly nearer for `seconds`. `ahead`: the direction along the street
  // from the squad to the camera.
  void showSquad(Vector3 ahead, double seconds);
  // Shows the squad's leader and the falling boss, both whole and as large as possible, from the side from
  // which the player has seen the fight.
  void showFallingBoss(Character& boss);
  // Shows the fallen boss and the whole squad, and moves there within `seconds`. Call it after
  // showFallingBoss().
  void showCheeringSquad(Character& boss, double seconds);
  // Cuts to the last monster that falls, and to the boss behind it that has won and turns to the camera. Then
  // comes slowly nearer. `fallen`: position of that monster. `ahead`: the direction along the street from the
  // boss to the monster and the camera.
  void showWinningBoss(Character& boss, Vector3 fallen, Vector3 ahead);
  // Whether the active monster is near the left or right edge of the screen, or behind the buttons.
  bool isMonsterNearEdge() const;

 private:
  // Where a camera looks, and where it stands from there.
  struct View {
    Vector3 heart, offset;
  };
  void created() override;
  // Returns the view in which a camera with this rotation shows all `corners` as large as possible. `middle`:
  // a point at the fighters' distance from the camera. `lowest`: down to where the screen may show them; 0 is
  // its middle, -1 its lower edge.
  View viewOf(const std::vector<Vector3>& corners, Quaternion rotation, Vector3 middle, float lowest) const;
  // Returns the view that shows these monsters and the boss, whose head reaches up to `topOfBoss`.
  View viewOfFall(Character& boss, Vector3 topOfBoss, const std::vector<GameLogic::Fighter>& squad,
                  float lowest) const;
  // Changes to the camera, and lets it look at the point `heart`.
  void lookAt(Vector3 heart, Vector3 cameraOffset);

  Ref<VirtualCameraController> m_controller;
  Ref<VirtualCamera> m_camera;
  Ref<SceneObject> m_target;           // the point at which the camera looks
  float m_usualHeightOnScreen = 0.5f;  // where the screen shows this point, as a share of its height
  Tween m_movement;
};
}  // namespace PlayerView
