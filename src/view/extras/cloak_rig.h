#pragma once
#include <array>
#include <string>
#include <vector>

#include "fight/events/combat_events.h"
#include "player/events/gameplay_events.h"
#include "view/extras/clip_animators.h"

namespace PlayerView {
// Moves the cape of the character `TargetTm`. So far only content/Gallery has a cape.
class DynamicCloakRig : public Component {
 public:
  // The character that wears the cape. It must have the same parent as the object of this component.
  Ref<SceneObject> TargetTm;
  float LiftLowFactor = 8, WobbleLowFactor = 0.5f;
  float LiftMidFactor = 4, WobbleMidFactor = 0.5f;
  // How far the cape's upper edge moves up and forwards for each metre that the cape lags behind its wearer.
  float LiftHightFactor = 1.5f, TranslateHighZFactor = 1;
  float WobbleFrequency = 1;  // how quickly the cape wobbles, in radians a second
  // True: the cape is gathered behind its wearer. Nothing turns this on yet.
  bool suppressed = false;

  FIELDS(TargetTm, LiftLowFactor, WobbleLowFactor, LiftMidFactor, WobbleMidFactor, LiftHightFactor,
         TranslateHighZFactor, WobbleFrequency)
  COMPONENT(DynamicCloakRig)

 private:
  enum Row { Low, Middle, High };
  struct Point {
    Ref<SceneObject> controller, part;
    Vector3 initial;  // original position of the `controller`, relative to the rig
    float hangs = 0;  // how many metres the `part` hangs below its `controller`
  };
  void created() override;
  void enabled() override;
  void fixedStep() override;
  // Adds the object to the cape if its name is that of a part, such as CapeLow0, CapeMid0 or CapeHigh0.
  void addIfCapePart(SceneObject&);
  Vector3 followWearerAndGetLag(float time);
  void spreadAndLift(float alignmentWithWearer, float metresBehindWearer);
  void gatherBehindWearer();
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onMeleeContact(const GameLogic::MeleeAttack&);

  std::array<std::vector<Point>, 3> m_rows;
  // How quickly the cape turns after its wearer. A higher value is quicker.
  float m_following = 35;
  // How much the cape spreads out because it faces another direction than its wearer, from 0 (not at all) to
  // 0.02 (the most).
  float m_separation = 0;
};
}  // namespace PlayerView
