#include "ui/ceremonies/ceremony_reveal.h"

#include "data/config/ui.h"
#include "engine/motion/tween.h"

namespace PlayerView {
using namespace App::ConfigUi;

void CeremonyReveal::onPreShow() {
  BackgroundOverlay->setTransparent(true);
  for (const auto& part : parts()) part->setLocalScale({});
}

void CeremonyReveal::dim() { BackgroundOverlay->fadeToBlack(0.25f, MENU_BACKGROUND_ALPHA); }

Routine<> CeremonyReveal::appear(Ref<SceneObject> part, Vector3 from, double seconds, Easing::Function ease) {
  part->setLocalScale(from);
  co_await nextFrame();
  Sequence()
      .then(tweenPropertyTo(
          *part, Vector3{1, 1, 1}, seconds, [](SceneObject& o) { return o.local().scale; },
          [](SceneObject& o, Vector3 scale) { o.setLocalScale(scale); }, ease))
      .start(*part);
}

Routine<> CeremonyReveal::showRays() {
  for (const auto& ray : {Ray1, Ray2}) co_await appear(ray, {}, 0.525, Easing::Function::OUT_BACK);
}

Routine<> CeremonyReveal::showButton(Ref<SceneObject> button) {
  return appear(button, {}, 0.3, MENU_EASING_OUT);
}

Routine<> CeremonyReveal::onHide() {
  BackgroundOverlay->fadeToTransparent(POPUP_TRANSITION_DURATION_OUT);
  for (const auto& part : parts())
    Sequence().then(scaleTo(*part, 0, POPUP_TRANSITION_DURATION_OUT, MENU_EASING_IN)).start(*part);
  co_await until([this] { return !BackgroundOverlay->IsAnimating(); });
}
}  // namespace PlayerView
