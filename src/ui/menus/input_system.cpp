#include "ui/menus/input_system.h"

#include "core/root/binder.h"
#include "engine/screens/touch_input.h"

namespace PlayerView {
bool InputSystem::InputEnabled() const {
  for (auto& [name, number] : namesOf(Layer{})) {
    const auto layer = static_cast<Layer>(number);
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
