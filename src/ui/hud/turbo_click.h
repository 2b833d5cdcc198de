#pragma once
#include "engine/screens/controls.h"

namespace PlayerView {
// Held down, a button buys again and again, faster and faster. Stands on an object above the button's own
// parts:
// `:TurboClick` in place of `:Button`.
class TurboClick : public Button {
 public:
  static constexpr float INITIAL_DELAY = 0.15f, CLICK_INTERVAL = 0.15f,
                         CLICK_INTERVAL_MODIFICATON_PER_CLICK = -0.02f,
                         CLICK_INTERVAL_MIN = 0.0005f;  // seconds
  FIELDS(click, spends, interactable, give)

  Event<> OnClick;                  // each time but the last: that one is the button's own click
  Event<bool> TurboClickActivated;  // held; let go
  int ClickCounter = 0;             // since the finger came

  bool pressed(const Touch&) override;
  bool released(const Touch&) override;
  bool clicked(const Touch&) override;
  void entered(const Touch&) override;
  void left(const Touch&) override;
  void disabled() override;
  void update() override;

 private:
  void begin();
  void pause();
  bool m_dragging = false;
  double m_nextTurboClickTime = 0;  // 0: none is due
  COMPONENT(TurboClick)
};
}  // namespace PlayerView
