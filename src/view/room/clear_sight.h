#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "view/characters/character_view.h"
#include "view/room/camera_occluder.h"

namespace PlayerView {
// Makes houses, things and defenders transparent or invisible while they hide a character from the camera,
// and draws the player's monster over everything that hides it. Belongs on the camera of the fight.
class ClearSight : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;  // updated after the camera has moved

  FIELDS()
  COMPONENT(ClearSight)

 private:
  struct InTheWay {
    Ref<CameraOccluder> what;
    double last;   // game time at which the object was last in the camera's way
    double lasts;  // seconds for which it stays transparent after that
  };
  void lateUpdate() override;
  void clearView();
  void clearViewTo(Vector3 target, float radius);
  void clearWholeViewTo(Vector3 fighter, float radius);
  void clearStage();
  void clearSmallThingsBeforeLens();
  void clearDefendersBefore(Vector3 monster);
  void clearHousesBehindButtons();
  void clear(CameraOccluder&, bool isBeforeMonster, double lasts = 0.5);
  void moveMonsterToFront();
  // Whether the view has cut to another camera a moment ago, or has moved fast. Objects then become
  // transparent without a fade.
  bool hasCameraJustLeapt() const;
  bool isCutscene() const;
  void makeSeeThrough(CameraOccluder&, bool isBeforeMonster) const;
  void showObjectsOutOfTheWay();

  std::vector<InTheWay> m_inTheWay;
  Vector3 m_eye;
  float m_monsterDistance = 0;  // from the camera, in metres; 0 without a monster
  bool m_isCut = false;         // whether the camera has jumped in this frame, as at a cut to another camera
  double m_leapt = -1, m_nextLook = 0;
};
}  // namespace PlayerView
