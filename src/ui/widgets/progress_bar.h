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
}  // namespace PlayerView
