#include "ui/stage/screen_transition_effect.h"

#include "engine/motion/easing.h"
#include "engine/picture/picture.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
DEFINE_COMPONENT(ScreenTransitionEffect)

void ScreenTransitionEffect::created() { FadeToBlack->object().setActive(SmartText::showsSamples); }

void ScreenTransitionEffect::freezeScreen() {
  const auto picture = scene().root().findHere<Picture>();
  // Also in scripts with `unwatched`: they may save a picture while the menu opens.
  const auto seen = picture ? picture->capture() : nullptr;
  m_blend.stop();
  Still->show(seen);
  // Without a picture, as with `--headless`, the image would cover the screen in white.
  Still->setEnabled(seen != nullptr);
  Still->object().rect->aside = {};
  Still->object().setActive(true);
}

// Lets the image that freezeScreen() shows slide up and off the screen.
RoutineHandle ScreenTransitionEffect::unfreezeScreen(double duration) {
  start(m_blend, liftFrozenScreen(duration));
  return m_blend;
}

// Moves the old image up and away once the new screen is drawn completely, or after 0.6 seconds. Two
// screens that fade into each other would be a tangle of words.
Routine<> ScreenTransitionEffect::liftFrozenScreen(double duration) {
  constexpr double longest = 0.6;
  if (!Still->object().isSwitchedOn()) co_return;
  const auto picture = scene().root().findHere<Picture>();
  const double patience = clock().unscaledTime + longest;
  do co_await nextFrame();
  while (picture && picture->isEnabled() && !picture->isFrameComplete() && clock().unscaledTime < patience);
  const float height = sizeOf(Still->object()).y;
  // Wait also with `--headless`, although there is no image: runs with the same seed must not differ.
  for (double time = 0; time < duration; time += clock().unscaledDelta) {
    const float share = Easing::Apply(float(time / duration), Easing::Function::SMOOTHSTEP);
    Still->object().rect->aside = {0, share * height};
    co_await nextFrame();
  }
  Still->object().setActive(false);
  Still->show({});
}

RoutineHandle ScreenTransitionEffect::fade(Colour colour, bool covers, double duration, double delay) {
  start(m_fade, runFade(colour, covers, duration, delay));
  return m_fade;
}

Routine<> ScreenTransitionEffect::runFade(Colour colour, bool covers, double duration, double delay) {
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
