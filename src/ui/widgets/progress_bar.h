#pragma once
#include <functional>

#include "engine/motion/tween.h"
#include "engine/screens/image.h"

namespace PlayerView {
// A progress bar that moves smoothly to new values. In a template: `like=UI/Bar :AnimatedProgressBar`
class AnimatedProgressBar : public Component {
 public:
  Easing::Function DefaultEasing = Easing::Function::OUT_CUBIC;
  Ref<Image> Fill;
  FIELDS(DefaultEasing, Fill)

  struct AnimationOptions {
    double duration;
    std::optional<float> from = {};  // none: starts at the current value
    std::optional<Easing::Function> easing = {};
    // Called at the end of the animation. Not called if the bar is hidden, or if it is moved again before the
    // end.
    std::function<void()> whenDone = {};
    double delay = 0;
  };
  float getNormalizedValue() const { return Fill->fill; }
  void setNormalizedValue(float value);  // without an animation
  // Moves with an animation, or at once if the bar is hidden.
  void animateToNormalizedValue(float to, AnimationOptions);
  bool Animating() const { return m_moving.running(); }

 private:
  void disabled() override { m_moving.kill(); }
  Tween m_moving;
  COMPONENT(AnimatedProgressBar)
};

// A progress bar that uncovers an image when the Slider on the same object moves. Nothing in the game uses it
// yet.
class MaskedProgressBar : public Component {
 public:
  Ref<SceneObject> Background, ForegroundMask, Foreground;  // `Foreground` is a child of `ForegroundMask`
  float ForegroundMargin = 0;
  FIELDS(Background, ForegroundMask, Foreground, ForegroundMargin)

  // Fits the bar's parts to its width. The bar is full afterwards.
  void refresh();

 private:
  void created() override { refresh(); }
  COMPONENT(MaskedProgressBar)
};
}  // namespace PlayerView
