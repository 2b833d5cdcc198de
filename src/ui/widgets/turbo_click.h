#pragma once
#include "engine/screens/controls.h"

namespace PlayerView {
// Clicks the button on the same object again and again, and faster and faster, while the player holds it
// down. Each click waits until the server has answered the purchase before. The clicks end when one of them
// has paid gems, and when the button now buys something else: see Selectable::markActionChanged().
class TurboClick : public ScreenPart {
 public:
  // Times in seconds. While the button is held down, the pause between clicks shrinks, but not below
  // CLICK_INTERVAL_MIN.
  static constexpr float INITIAL_DELAY = 0.15f, CLICK_INTERVAL = 0.15f,
                         CLICK_INTERVAL_MODIFICATON_PER_CLICK = -0.02f, CLICK_INTERVAL_MIN = 0.0005f;
  FIELDS()

  Event<> OnClick;  // raised after each repeated click, but not for the player's own click
  // Raised when the player begins (true) or stops (false) to hold the button down.
  Event<bool> TurboClickActivated;
  // Repeated clicks since the finger was last put on the button, or came back to it.
  int ClickCounter = 0;

  // Ends the repeated clicks until the player presses the button anew: lifting his finger is no click then.
  // Call this if a purchase has failed.
  void stopRepeating();

 private:
  void created() override;
  bool pressed(const Touch&) override;
  bool released(const Touch&) override;
  void entered(const Touch&) override;
  void left(const Touch&) override;
  void disabled() override;
  void update() override;
  void begin();
  void pause();
  double untilNextClick() const;
  Ref<Button> m_button;
  bool m_dragging = false;
  int m_action = 0;  // the button's Selectable::actionVersion() when the player pressed it
  // When the button is clicked again if it is still held down, in real time; 0: the button is not held down.
  double m_nextTurboClickTime = 0;
  COMPONENT(TurboClick)
};
}  // namespace PlayerView
