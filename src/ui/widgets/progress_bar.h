#pragma once
#include <functional>

#include "engine/motion/tween.h"
#include "engine/screens/image.h"

namespace PlayerView {
// A progress bar that moves to new values with an animation.
class AnimatedProgressBar : public Component {
 public:
  Easing::Function DefaultEasing = Easing::Function::OUT_CUBIC;
  Ref<Image> Fill;
  FIELDS(DefaultEasing, Fill)

  struct Way {
    double duration;
    std::optional<float> from = {};  // where the bar starts; none: at its current value
    std::optional<Easing::Function> easing = {};
    std::function<void()> whenDone = {};  // not called if the bar is hidden or moved again before the end
    double delay = 0;
  };
  float getNormalizedValue() const { return Fill->fill; }
  void setNormalizedValue(float);  // sets the bar without an animation
  // Moves the bar with an animation, or at once if it is hidden.
  void animateToNormalizedValue(float to, Way);
  bool Animating() const { return m_moving.running(); }

 private:
  void disabled() override { m_moving.kill(); }
  Tween m_moving;
  COMPONENT(AnimatedProgressBar)
};

// A bar that uncovers an image as its Slider moves. The game does not use it yet.
class MaskedProgressBar : public Component {
 public:
  Ref<SceneObject> Background, ForegroundMask, Foreground;  // `Foreground` is a child of `ForegroundMask`
  float ForegroundMargin = 0;
  FIELDS(Background, ForegroundMask, Foreground, ForegroundMargin)

  // Updates the layout after the width of the bar has changed.
  void refresh();

 private:
  void created() override { refresh(); }
  COMPONENT(MaskedProgressBar)
};
}  // namespace PlayerView
