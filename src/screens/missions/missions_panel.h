#pragma once
#include "engine/screens/gestures.h"
#include "ui/menus/menu.h"
#include "ui/widgets/offscreen_slide.h"

namespace PlayerView {
// A panel with the missions at the right side of the screen. The game does not use it yet.
class SlidingMissionsPanel : public MenuContent {
 public:
  Ref<OffscreenOpenClose> PanelRoot;
  Ref<SceneObject> Rows;
  FIELDS(PanelRoot, Rows)

  void onPreShow() override;
  Routine<> onShow() override;
  Routine<> onHide() override;
  void onCleanup() override;

 private:
  void enabled() override;
  void lateUpdate() override;
  void closeIfTappedOutside(const Gesture&);
  COMPONENT(SlidingMissionsPanel)
};
}  // namespace PlayerView
