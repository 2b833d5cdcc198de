#include "ui/stage/screen_transition_effect.h"

#include "engine/motion/easing.h"
#include "engine/scene/scene.h"
#include "engine/screens/text.h"

namespace PlayerView {
DEFINE_COMPONENT(ScreenTransitionEffect)

void ScreenTransitionEffect::created() { FadeToBlack->object().setActive(Text::showsSamples); }

RoutineHandle ScreenTransitionEffect::fade(Colour colour, bool covers, double duration, double delay) {
  start(m_fade, run(colour, covers, duration, delay));
  return m_fade;
}

Routine<> ScreenTransitionEffect::run(Colour colour, bool covers, double duration, double delay) {
  co_await unscaledSeconds(delay);
  FadeToBlack->colour = colour;
  for (double time = 0; time < duration; time += clock().unscaledDelta) {
    const float share = Easing::Apply(float(time / duration), Easing::Function::OUT_CUBIC);
    show(covers ? share : 1 - share);
    co_await nextFrame();
  }
  show(covers ? 1 : 0);
}

void ScreenTransitionEffect::setOpaque(bool opaque) {
  m_fade.stop();
  FadeToBlack->colour = {0, 0, 0, 1};
  show(opaque ? 1 : 0);
}

void ScreenTransitionEffect::show(float alpha) {
  FadeToBlack->alpha = alpha;
  FadeToBlack->object().setActive(alpha > 0);
}
}  // namespace PlayerView
