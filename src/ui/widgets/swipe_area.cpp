#include "ui/widgets/swipe_area.h"

#include "core/root/binder.h"
#include "engine/screens/touch_input.h"

namespace PlayerView {
DEFINE_COMPONENT(SwipeArea)

void SwipeArea::enabled() {
  if (App::Binder::Touch) on(App::Binder::Touch->swiped, &SwipeArea::onSwiped);
}

void SwipeArea::onSwiped(const Gesture& swipe) {
  // Ignore swipes that begin on a button or on a menu in front of this object.
  if (swipe.direction.x == 0 || objectAt(swipe.start) != &object()) return;
  const auto& arrow = swipe.direction.x < 0 ? Next : Previous;
  if (arrow->canReact()) arrow->handleClick();
}
}  // namespace PlayerView
