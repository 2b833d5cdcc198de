#pragma once
#include <vector>

#include "engine/picture/cameras/target_group.h"
#include "engine/picture/cameras/virtual_camera.h"
#include "player/characters/fighter.h"

namespace PlayerView {
class VirtualCameraController;

// Aims the camera in a boss fight, so that the player sees his monster, the boss beside it, and the boss's
// face. Belongs on the object of VirtualCameraController, which says when.
class BossFightFraming : public Component {
 public:
  using Character = GameLogic::Fighter;

  void begin();           // shows a fight that begins, at once
  void followFighters();  // turns the camera a little farther; call it in each frame
  // Keeps the camera still in this frame. Call it in place of followFighters() while the old and the new
  // leader swap their positions: otherwise the camera would follow the new one, from behind the boss to where
  // it already looks.
  void hold();
  // Turns the camera to the monster and the boss in about `seconds`; 0: at once.
  void FrameActiveCharacter(double seconds);
  void turnToNextBoss(Character boss);  // after one of several bosses has died

 private:
  void created() override;
  float lookAtWeightOf(const GameLogic::CharacterInstance&) const;
  float TargetRadiusForEvoLevel(int level) const;
  float TargetRadiusForBossId(std::string_view id) const;
  std::vector<TargetGroup::Member> GetBossFightLookAtTargets() const;
  void UpdateBossFightCameraTargets(Character boss, float bossWeight, float mostChange);
  void turnToBoss(float share);  // turns the camera by this share of the remaining angle; 1: all of it
  void chooseShoulder(Vector3 bossLooks, Vector3 wayToBoss, Vector3 looks, Vector3 otherLooks, float share);
  void keepFacesInPicture(Character boss, float share);
  bool isMonsterOrBossHidden(Vector3 eye) const;

  Ref<const VirtualCameraController> m_settings;
  Ref<VirtualCamera> m_camera;
  Ref<TargetGroup> m_group;  // the point between the fighters at which the camera looks
  Vector3 m_usualOffset;     // the camera's offset in its template
  double m_turnsFor = 1;     // seconds after which most of the camera's turn is done
  // The camera's rotation around the vertical axis. It changes smoothly when the fighters move.
  Quaternion m_way;
  float m_looksNorth = 1;  // 1: the camera looks north along the street; -1: south
  float m_looksDown = 0;   // from 0 to 1: how far the camera has moved up to look down at the fight
  // Past which shoulder of the monster the camera looks: 1 left, -1 right. `m_beside` follows smoothly.
  float m_shoulder = 1, m_beside = 1;
  // How much better the boss's face can be seen from the monster's other shoulder, averaged over time. If the
  // value is high, the camera moves there.
  float m_gainOfOtherShoulder = 0;
  // Factors for the camera's distance. `m_distance` is higher for large fighters, and while they are far
  // apart. `m_farther` is above 1 if the screen is too narrow for them.
  float m_distance = 1, m_farther = 1;
  bool m_areFacesInPicture = false;  // whether keepFacesInPicture() has had an effect in this fight
};
}  // namespace PlayerView
