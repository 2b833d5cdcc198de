#pragma once
#include "engine/screens/controls.h"

namespace PlayerView {
// A button that buys repeatedly, and faster and faster, while it is held down. Use `:TurboClick` in place of
// `:Button`, on an object above the button's own parts.
class TurboClick : public Button {
 public:
  // Seconds: until the first repeated purchase, and between two of them. The interval becomes shorter with
  // each purchase, down to the minimum.
  static constexpr float INITIAL_DELAY = 0.15f, CLICK_INTERVAL = 0.15f,
                         CLICK_INTERVAL_MODIFICATON_PER_CLICK = -0.02f, CLICK_INTERVAL_MIN = 0.0005f;
  FIELDS(click, spends, interactable, give)

  // Raised for each repeated purchase. The last one is the normal click of the button.
  Event<> OnClick;
  Event<bool> TurboClickActivated;  // true: held down; false: released
  int ClickCounter = 0;             // purchases since the button was pressed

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
  double m_nextTurboClickTime = 0;  // 0: no repeated click is planned
  COMPONENT(TurboClick)
};
}  // namespace PlayerView
