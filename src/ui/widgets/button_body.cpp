#include "ui/widgets/button_body.h"

namespace PlayerView {
DEFINE_COMPONENT(ButtonBody)

void ButtonBody::entered(const Touch& touch) {
  if (passesTouchesToButton()) button->entered(touch);
}
void ButtonBody::left(const Touch& touch) {
  if (passesTouchesToButton()) button->left(touch);
}
}  // namespace PlayerView
