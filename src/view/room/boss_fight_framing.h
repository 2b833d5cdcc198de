#pragma once
#include <vector>

#include "engine/picture/cameras/target_group.h"
#include "engine/picture/cameras/virtual_camera.h"
#include "player/characters/fighter.h"

namespace PlayerView {
class VirtualCameraController;

// Chooses which characters the camera of a boss fight shows: the player's monster and the boss. The camera
// never turns: it always looks along the street, because the two stand beside each other there, as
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

  Ref<const VirtualCameraController> m_settings;
  Ref<VirtualCamera> m_camera;
  Ref<TargetGroup> m_group;    // the characters that the camera shows
  Quaternion m_usualRotation;  // the camera's rotation in its template
};
}  // namespace PlayerView
