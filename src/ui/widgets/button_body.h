#pragma once
#include "engine/screens/controls.h"

namespace PlayerView {
// Whatever can be had stands above its button, and is as good to tap. It holds both:
//   Good  :ButtonBody Price
class ButtonBody : public ScreenPart {
 public:
  Ref<Button> button;
  WORDS(button)
  FIELDS(button)

  Selectable* control() override { return answers() ? button.get() : nullptr; }

 private:
  bool answers() const { return button && button->isEnabled(); }  // it is gone once the thing is sold
  void entered(const Touch& touch) override;
  void left(const Touch& touch) override;
  bool pressed(const Touch& touch) override { return answers() && button->pressed(touch); }
  bool released(const Touch& touch) override { return answers() && button->released(touch); }
  bool clicked(const Touch& touch) override { return answers() && button->clicked(touch); }
  COMPONENT(ButtonBody)
};
}  // namespace PlayerView
