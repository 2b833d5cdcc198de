#include "ui/menus/input_system.h"

#include "core/root/binder.h"
#include "engine/screens/touch_input.h"

namespace PlayerView {
bool InputSystem::InputEnabled() const {
  for (size_t layer = 0; layer < m_off.size(); ++layer) {
    if (m_off[layer].on()) return false;
    if (m_on[layer].on()) return true;
  }
  return true;
}

void InputSystem::update() { App::Binder::Touch->reacts = InputEnabled(); }

void InputSystem::disabled() {
  if (App::Binder::Touch) App::Binder::Touch->reacts = true;
}
}  // namespace PlayerView
