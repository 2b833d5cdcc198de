#pragma once
#include <array>
#include <string>
#include <vector>

#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "view/extras/clip_animators.h"

namespace PlayerView {
// Moves the cape of a character. So far only content/Gallery has one.
class DynamicCloakRig : public Component {
 public:
  Ref<SceneObject> TargetTm;  // wears the cape; must have the same parent as this object
  float LiftLowFactor = 8, WobbleLowFactor = 0.5f;
  float LiftMidFactor = 4, WobbleMidFactor = 0.5f;
  // How far the cape's upper edge moves for each metre that the cape lags behind.
  float LiftHightFactor = 1.5f, TranslateHighZFactor = 1;
  float WobbleFrequency = 1;  // how quickly the cape wobbles, in radians a second
  bool suppressed = false;    // gathers the cape behind its wearer; nothing turns this on yet

  FIELDS(TargetTm, LiftLowFactor, WobbleLowFactor, LiftMidFactor, WobbleMidFactor, LiftHightFactor,
         TranslateHighZFactor, WobbleFrequency)
  COMPONENT(DynamicCloakRig)

 private:
  enum Row { Low, Middle, High };
  struct Point {
    Ref<SceneObject> controller, part;
    Vector3 initial;  // position of the `controller` at the start, relative to the rig
    float hangs = 0;  // how far the `part` hangs below its `controller`
  };
  void created() override;
  void enabled() override;
  void fixedStep() override;
  // Adds the object if its name is that of a part of the cape, such as CapeLow0.
  void addPart(SceneObject&);
  Vector3 follow(float time);
  void separate(float turned, float moved);
  void gatherBehindWearer();
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onMeleeContact(const GameLogic::MeleeAttack&);

  std::array<std::vector<Point>, 3> m_rows;
  // How quickly the cape turns after its wearer. A higher value is quicker.
  float m_following = 35;
  // How much the cape spreads because its wearer turns, from 0 to 0.02.
  float m_separation = 0;
};
}  // namespace PlayerView
