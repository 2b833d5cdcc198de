#pragma once
#include "core/timing/manual_timer.h"
#include "engine/scene/component.h"

namespace PlayerView {
// Fades an object and its children in real time. Touches pass through the object while it is transparent.
class CanvasGroupAlphaFading : public Component {
 public:
  FIELDS()
  void setTransparent(bool);
  // Fades with an animation. The returned routine ends with the fade. Does nothing if the object is inactive.
  RoutineHandle animateToTransparent(float duration, float delay = 0) {
    return animateToAlpha(0, duration, delay);
  }
  RoutineHandle animateToOpaque(float duration, float delay = 0) {
    return animateToAlpha(1, duration, delay);
  }
  RoutineHandle animateToAlpha(float alpha, float duration, float delay = 0);

  bool IsAnimating() const { return m_animationRoutine.running(); }
  bool IsTransparent() const;
  // Before a fade starts, the seconds until it starts. During the fade, the seconds until it ends.
  float TimeRemaining() const { return m_timer.timeRemaining(); }

 private:
  Routine<> fade(float alpha, float duration, float delay);
  void setImageEnabled(bool);
  ManualTimer m_timer;
  RoutineHandle m_animationRoutine;
  COMPONENT(CanvasGroupAlphaFading)
};
}  // namespace PlayerView
