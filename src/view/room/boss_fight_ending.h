#pragma once
#include "engine/picture/cameras/camera_rig.h"
#include "player/characters/fighter.h"

namespace PlayerView {
// Aims the camera that shows how a boss fight has ended. Belongs on the object of VirtualCameraController,
// which says when, and changes to this camera.
class BossFightEnding : public Component {
 public:
  using Character = GameLogic::Fighter;
  // Seconds from the boss's defeat until the squad leaps in front of it.
  static constexpr double bossFalls = 0.65;

  // Shows the falling boss, and then the squad that leaps in front of it and cheers.
  Routine<> showDeadBossAndSquad(Character boss);
  // Shows the dead boss only for a moment: a squad in a frenzy fights on at once, and the camera must follow
  // it.
  Routine<> showDeadBossBriefly(Character boss);
  // Shows the boss that has won, and the last monster that it has defeated. `fallen`: position of that
  // monster.
  void showWinningBoss(const GameLogic::CharacterInstance& boss, Vector3 fallen);

  static void hideDeadBossesExcept(Character shown);
  // Returns how many metres high the leader leaps while the squad cheers; 0 if it stays on the ground. Above
  // two others, its face is visible between theirs.
  static float heightOfCheeringLeader();

 private:
  void created() override;
  void lookAtFallen(Vector3 heart, Vector3 cameraOffset);
  bool isMonsterNearEdge() const;

  Ref<VirtualCamera> m_camera;
  Ref<CameraRig> m_rig;
  Ref<SceneObject> m_fallen;  // the point at which the camera looks, near a dead character
};
}  // namespace PlayerView
