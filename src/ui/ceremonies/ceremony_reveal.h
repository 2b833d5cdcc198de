#pragma once
#include <vector>

#include "ui/menus/menu.h"
#include "ui/menus/menu_overlay.h"

namespace PlayerView {
// Base of ceremonies whose parts appear one after another, and shrink when the ceremony closes.
class CeremonyReveal : public MenuContent {
 public:
  Ref<MenuOverlay> BackgroundOverlay;
  Ref<SceneObject> Banderoll, TitleText, Ray1, Ray2;

  void onPreShow() override;
  Routine<> onHide() override;

 protected:
  // Returns all parts that are hidden when the ceremony opens, and shrink when it closes.
  virtual std::vector<Ref<SceneObject>> parts() const { return {Banderoll, TitleText, Ray1, Ray2}; }
  void dim();  // darkens what is behind the ceremony
  // Lets a part appear: it grows or shrinks from the scale `from` to its normal size. Waits one frame first.
  Routine<> appear(Ref<SceneObject> part, Vector3 from, double seconds, Easing::Function);
  Routine<> showBanner() { return appear(Banderoll, {0, 0.5f, 1}, 0.345, Easing::Function::OUT_BOUNCE); }
  Routine<> showText(Ref<SceneObject> text) { return appear(text, {}, 0.24, Easing::Function::OUT_BACK); }
  Routine<> showRays();
  Routine<> drop(Ref<SceneObject> prize) {
    return appear(prize, {5, 5, 5}, 0.3, Easing::Function::OUT_BOUNCE);
  }
  Routine<> showButton(Ref<SceneObject> button);
};
}  // namespace PlayerView
