#pragma once
#include "engine/screens/controls.h"

namespace PlayerView {
// A button that buys repeatedly, and faster and faster, while it is held down.
class TurboClick : public Button {
 public:
  // Times in seconds. While the button is held down, the pause between purchases shrinks, but not below
  // CLICK_INTERVAL_MIN.
  static constexpr float INITIAL_DELAY = 0.15f, CLICK_INTERVAL = 0.15f,
                         CLICK_INTERVAL_MODIFICATON_PER_CLICK = -0.02f, CLICK_INTERVAL_MIN = 0.0005f;
  FIELDS(click, spends, interactable, give)

  // Raised for each purchase while the button is held down, but not for a normal click.
  Event<> OnClick;
  // Raised when the player begins (true) or stops (false) to hold the button down. Nothing listens to it yet.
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
  // When the button buys again if it is still held down, in real time; 0: the button is not held down.
  double m_nextTurboClickTime = 0;
  COMPONENT(TurboClick)
};
}  // namespace PlayerView
