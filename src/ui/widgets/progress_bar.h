#pragma once
#include <functional>

#include "engine/motion/tween.h"
#include "engine/screens/image.h"

namespace PlayerView {
// A bar whose filled part moves to its new length: UI/Bar with `:AnimatedProgressBar`.
class AnimatedProgressBar : public Component {
 public:
  Easing::Function DefaultEasing = Easing::Function::OUT_CUBIC;
  Ref<Image> Fill;
  FIELDS(DefaultEasing, Fill)

  struct Way {
    double duration;
    std::optional<float> from = {};  // else from where it stands
    std::optional<Easing::Function> easing = {};
    std::function<void()> whenDone = {};  // not if somebody moves or hides the bar before
    double delay = 0;
  };
  float getNormalizedValue() const { return Fill->fill; }
  void setNormalizedValue(float);                // at once
  void animateToNormalizedValue(float to, Way);  // while it is hidden, at once
  bool Animating() const { return m_moving.running(); }

 private:
  void disabled() override { m_moving.kill(); }
  Tween m_moving;
  COMPONENT(AnimatedProgressBar)
};

// A bar whose filled part uncovers a picture, which keeps its size. Its value is that of the Slider beside
// it.
class MaskedProgressBar : public Component {
 public:
  Ref<SceneObject> Background, ForegroundMask, Foreground;  // the last one below the mask
  float ForegroundMargin = 0;
  FIELDS(Background, ForegroundMask, Foreground, ForegroundMargin)

  void refresh();  // lays them out, for a bar of its present width

 private:
  void created() override { refresh(); }
  COMPONENT(MaskedProgressBar)
};
}  // namespace PlayerView
