#pragma once
#include <vector>

#include "engine/picture/cameras/target_group.h"
#include "engine/picture/cameras/virtual_camera.h"
#include "player/characters/fighter.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
// Chooses which characters the camera of a boss fight shows, and from where: the player's monster and the
// boss. The camera looks along the street, because the two stand beside each other there, as
// placeAgainstBoss() says. Belongs on the object of VirtualCameraController, which says when.
class BossFightFraming : public Component {
 public:
  using Character = GameLogic::Fighter;

  void begin();           // shows a fight that begins, at once
  void followFighters();  // adapts to deaths and to a new leader; call it in each frame
  // From now on, lets the camera follow the fighters within about `seconds`.
  void FrameActiveCharacter(double seconds);

 private:
  void created() override;
  float lookAtWeightOf(const GameLogic::CharacterInstance&) const;
  float TargetRadiusForEvoLevel(int level) const;
  float TargetRadiusForBossId(std::string_view id) const;
  std::vector<TargetGroup::Member> GetBossFightLookAtTargets() const;
  void UpdateBossFightCameraTargets(float mostChange);
  void followSideOfLeader(float secondsSinceLastCall);
  void aim(float secondsSinceLastCall);

  Ref<const VirtualCameraController> m_settings;
  Ref<VirtualCamera> m_camera;
  Ref<TargetGroup> m_group;  // the characters that the camera shows
  // The camera's rotation, the share of the screen that the fighters fill, and how far down they are, as its
  // template says.
  Quaternion m_usualRotation;
  float m_usualFill = 0, m_usualHeightOnScreen = 0;
  VirtualCameraController::BossShot m_shot;
  float m_lowered = 0;        // how far the camera has sunk, from 0 to 1: see aim()
  float m_leaderIsRight = 1;  // on the screen, as seen from the boss; -1: the leader is at its left
  float m_seconds = 0;        // since the fight has begun
};
}  // namespace PlayerView
