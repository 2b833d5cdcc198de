#include "ui/system/tap_mark.h"

#include "core/root/binder.h"
#include "engine/device/screen.h"
#include "engine/screens/canvas.h"
#include "engine/screens/controls.h"
#include "engine/screens/touch_input.h"

namespace PlayerView {
DEFINE_COMPONENT(TapMark)

namespace {
// Whether a tap at this point presses a button that shows that it is pressed. Those that cover the whole
// screen do not.
bool isOnButton(Vector2 pixels) {
  const auto control = controlAt(pixels);
  if (!control) return false;
  const Rect covered = pixelsOf(control->object());
  constexpr float almostAll = 0.98f;  // the size of a button that covers the screen is not exactly that
  return covered.width * covered.height < almostAll * float(screen().width) * float(screen().height);
}
}  // namespace

void TapMark::created() { Spot->rect->alpha = 0; }

void TapMark::update() {
  const auto touch = App::Binder::Touch;
  if (!touch || !touch->wentDown() || (touch->reacts && isOnButton(touch->at()))) return;
  constexpr double seconds = 0.35;
  Spot->setPosition(object().findHere<Canvas>()->fromPixels(touch->at()));
  Spot->setLocalScale({0.5f, 0.5f, 1});
  Spot->rect->alpha = 1;
  m_growth = Sequence()
                 .then(scaleTo(*Spot, 1, seconds, Easing::Function::OUT_CUBIC))
                 .with(fadeTo(*Spot, 0, seconds, Easing::Function::IN_QUAD))
                 .start(object());
}
}  // namespace PlayerView
