#pragma once
#include "engine/screens/controls.h"

namespace PlayerView {
// Makes the whole object react like a button inside it. In a template: `:ButtonBody Price` for the button
// `Price`.
class ButtonBody : public ScreenPart {
 public:
  Ref<Button> button;
  WORDS(button)
  FIELDS(button)

  Selectable* controlPressedByTap() override { return passesTouchesToButton() ? button.get() : nullptr; }

 private:
  bool passesTouchesToButton() const { return button && button->isEnabled(); }
  void entered(const Touch& touch) override;
  void left(const Touch& touch) override;
  bool pressed(const Touch& touch) override { return passesTouchesToButton() && button->pressed(touch); }
  bool released(const Touch& touch) override { return passesTouchesToButton() && button->released(touch); }
  bool clicked(const Touch& touch) override { return passesTouchesToButton() && button->clicked(touch); }
  COMPONENT(ButtonBody)
};
}  // namespace PlayerView
