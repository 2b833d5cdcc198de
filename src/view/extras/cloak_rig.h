#pragma once
#include <array>
#include <string>
#include <vector>

#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "view/extras/clip_animators.h"

namespace PlayerView {
// Lets a cape swing: its parts, named CapeLow0, CapeMid0, CapeHigh0 …, hang on points that spread when their
// wearer turns, and lift and wobble as he runs. It stands beside the model and follows `TargetTm`, below
// which the parts lie.
class DynamicCloakRig : public Component {
 public:
  Ref<SceneObject> TargetTm;
  float LiftLowFactor = 8, WobbleLowFactor = 0.5f;
  float LiftMidFactor = 4, WobbleMidFactor = 0.5f;
  float LiftHightFactor = 1.5f, TranslateHighZFactor = 1;  // backwards
  float WobbleFrequency = 1;                               // radians a second
  bool suppressed = false;                                 // it hangs straight down his back

  FIELDS(TargetTm, LiftLowFactor, WobbleLowFactor, LiftMidFactor, WobbleMidFactor, LiftHightFactor,
         TranslateHighZFactor, WobbleFrequency)
  COMPONENT(DynamicCloakRig)

 private:
  enum Row { Low, Middle, High };
  struct Point {
    Ref<SceneObject> controller, part;
    Vector3 initial;  // as the rig sees it
    float hangs = 0;  // so far below its point
  };
  void created() override;
  void enabled() override;
  void fixedStep() override;
  void addPart(SceneObject&);
  Vector3 follow(float share);
  void separate(float turned, float moved);
  void suppress();
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onMeleeContact(const GameLogic::MeleeAttack&);

  std::array<std::vector<Point>, 3> m_rows;
  float m_following = 35;  // of the way a second, when he turns
  float m_separation = 0;  // how much he has turned of late
};
}  // namespace PlayerView
