#pragma once
#include "core/timing/manual_timer.h"
#include "engine/scene/component.h"

namespace PlayerView {
// Fades an object and its children in real time.
class CanvasGroupAlphaFading : public Component {
 public:
  FIELDS()
  void setTransparent(bool);
  // Fades the object out. Does nothing if the object is inactive.
  RoutineHandle animateToTransparent(float duration, float delay = 0) {
    return animateToAlpha(0, duration, delay);
  }
  RoutineHandle animateToOpaque(float duration, float delay = 0) {
    return animateToAlpha(1, duration, delay);
  }
  RoutineHandle animateToAlpha(float alpha, float duration, float delay = 0);

  bool IsAnimating() const { return m_animationRoutine.running(); }
  bool IsTransparent() const;
  // Returns the seconds until the fade starts or, after that, until it ends.
  float TimeRemaining() const { return m_timer.timeRemaining(); }

 private:
  Routine<> fade(float alpha, float duration, float delay);
  void setImageEnabled(bool);
  ManualTimer m_timer;
  RoutineHandle m_animationRoutine;
  COMPONENT(CanvasGroupAlphaFading)
};
}  // namespace PlayerView
