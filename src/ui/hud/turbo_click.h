#pragma once
#include "engine/screens/controls.h"

namespace PlayerView {
// A button that buys again and again, ever faster, while it is held down.
class TurboClick : public Button {
 public:
  // Seconds before the first repeated purchase, and between the next ones, which come ever faster.
  static constexpr float INITIAL_DELAY = 0.15f, CLICK_INTERVAL = 0.15f,
                         CLICK_INTERVAL_MODIFICATON_PER_CLICK = -0.02f, CLICK_INTERVAL_MIN = 0.0005f;
  FIELDS(click, spends, interactable, give)

  // Raised for each purchase while the button is held down, not for a normal click.
  Event<> OnClick;
  // Whether the player holds the button down. Nothing listens to this event yet.
  Event<bool> TurboClickActivated;
  // Repeated purchases since the finger was last put on the button, or came back to it.
  int ClickCounter = 0;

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
  double m_nextTurboClickTime = 0;  // when the button buys again, in real time; 0 if it is not held down
  COMPONENT(TurboClick)
};
}  // namespace PlayerView
