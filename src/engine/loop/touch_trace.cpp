#include "engine/loop/touch_trace.h"

#include "engine/loop/trace.h"
#include "engine/scene/scene.h"

void TouchTrace::firstFrame() {
  const auto touch = scene().root().findWithin<TouchInput>();
  if (!touch) return;
  on(touch->clicked, &TouchTrace::onClick);
  on(touch->swiped, &TouchTrace::onSwipe);
  on(touch->panEnded, &TouchTrace::onPanEnd);
  on(touch->backPressed, &TouchTrace::onBack);
}

void TouchTrace::onClick(Ref<SceneObject> who) {
  if (who) trace("Click", {{"name", who->name}});
}
void TouchTrace::onSwipe(const Gesture& swipe) {
  const Vector2 to = swipe.direction;
  trace("Swipe", {{"to", to.x < 0 ? "left" : to.x > 0 ? "right" : to.y > 0 ? "up" : "down"}});
}
void TouchTrace::onPanEnd(const Gesture& pan) {
  trace("Pan", {{"x", pan.at.x - pan.start.x}, {"y", pan.at.y - pan.start.y}});
}
void TouchTrace::onBack() { trace("Back"); }
