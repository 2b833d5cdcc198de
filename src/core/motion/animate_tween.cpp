#include "core/motion/animate_tween.h"

Routine<> AnimateTween(Ref<Component> owner, double duration, std::function<void(float)> animation,
                       RunsOn runsOn) {
  runsOn = gameOrRealTime(owner->object(), runsOn);
  for (double time = 0; time < duration; time += deltaOf(owner->clock(), runsOn)) {
    animation(static_cast<float>(time / duration));
    co_await nextFrame();
  }
  animation(1);
}
