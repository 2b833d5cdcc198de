#pragma once
#include "core/timing/manual_timer.h"
#include "engine/scene/component.h"

namespace PlayerView {
// Fades its object and all below it, in the player's time. While it is gone, the image on the object is off,
// so that touches go through.
class CanvasGroupAlphaFading : public Component {
 public:
  FIELDS()
  void setTransparent(bool);
  // A routine can await these. An object that is off starts none and stays as it is.
  RoutineHandle animateToTransparent(float duration, float delay = 0) {
    return animateToAlpha(0, duration, delay);
  }
  RoutineHandle animateToOpaque(float duration, float delay = 0) {
    return animateToAlpha(1, duration, delay);
  }
  RoutineHandle animateToAlpha(float alpha, float duration, float delay = 0);

  bool IsAnimating() const { return m_animationRoutine.running(); }
  bool IsTransparent() const;
  float TimeRemaining() const { return m_timer.timeRemaining(); }  // of the delay, then of the fade

 private:
  Routine<> fade(float alpha, float duration, float delay);
  void showImage(bool);
  ManualTimer m_timer;
  RoutineHandle m_animationRoutine;
  COMPONENT(CanvasGroupAlphaFading)
};
}  // namespace PlayerView
