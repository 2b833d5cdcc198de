#include "ui/widgets/progress_bar.h"

#include "engine/screens/controls.h"
#include "engine/screens/mask.h"
#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(AnimatedProgressBar)
DEFINE_COMPONENT(MaskedProgressBar)

void AnimatedProgressBar::setNormalizedValue(float value) {
  m_moving.kill();
  Fill->fill = value;
}

void AnimatedProgressBar::animateToNormalizedValue(float to, AnimationOptions options) {
  if (!object().active()) return setNormalizedValue(to);
  const Ref<Image> bar = Fill;
  const auto set = [bar](float value) {
    if (bar) bar->fill = value;
  };
  if (options.from && options.delay <= 0) set(*options.from);
  m_moving =
      Sequence()
          .wait(std::max(options.delay, 0.0))
          .then(tweenTo<float>(
              to, options.duration, [bar, from = options.from] { return from.value_or(bar ? bar->fill : 0); },
              set, options.easing.value_or(DefaultEasing)))
          .call([done = std::move(options.whenDone)] {
            if (done) done();
          })
          .start(object());
}

void MaskedProgressBar::refresh() {
  auto slider = object().findHere<Slider>();
  if (!slider) slider = object().add<Slider>();
  object().rect->touchable = false;  // the player cannot move the slider
  slider->setShare(1);
  if (Background) fillParent(*Background);
  if (ForegroundMask) {
    fillParent(*ForegroundMask);
    if (!ForegroundMask->findHere<Mask>()) ForegroundMask->add<Mask>();
    slider->Fill = ForegroundMask;
  }
  if (!Foreground) return;
  if (!Foreground->findHere<Image>()) Foreground->add<Image>();
  fillParent(*Foreground);
  RectTransform& picture = *Foreground->rect;
  picture.anchorMax.x = 0;
  picture.offsetMin = {ForegroundMargin, ForegroundMargin};
  picture.offsetMax = {sizeOf(object()).x - ForegroundMargin, -ForegroundMargin};
}
}  // namespace PlayerView
