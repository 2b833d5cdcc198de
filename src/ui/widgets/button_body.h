#pragma once
#include "engine/screens/controls.h"

namespace PlayerView {
// Makes a tap anywhere on its object count as a tap on a button inside it. The template names that button:
// `:ButtonBody Price`.
class ButtonBody : public ScreenPart {
 public:
  Ref<Button> button;
  WORDS(button)
  FIELDS(button)

  Selectable* control() override { return answers() ? button.get() : nullptr; }

 private:
  // Whether taps on this object count as taps on `button`. They do not while the button is disabled, for
  // example because the goods are sold.
  bool answers() const { return button && button->isEnabled(); }
  void entered(const Touch& touch) override;
  void left(const Touch& touch) override;
  bool pressed(const Touch& touch) override { return answers() && button->pressed(touch); }
  bool released(const Touch& touch) override { return answers() && button->released(touch); }
  bool clicked(const Touch& touch) override { return answers() && button->clicked(touch); }
  COMPONENT(ButtonBody)
};
}  // namespace PlayerView
