#include "platform/device/alert_view.h"

#include "engine/loop/trace.h"

namespace platform {
void AlertView::Show(std::string title, std::string message, std::vector<std::string> buttons) {
  Title = std::move(title);
  Message = std::move(message);
  Buttons = std::move(buttons);
  m_visible = true;
  trace("Alert", {{"title", Title}, {"message", Message}});
  Changed();
}

void AlertView::Hide() {
  if (std::exchange(m_visible, false)) Changed();
}

void AlertView::Press(int button) {
  if (!m_visible || button < 0 || button >= static_cast<int>(Buttons.size())) return;
  Hide();
  ButtonPressed(button);
}

AlertView& alertView() {
  static AlertView view;
  return view;
}
}  // namespace platform
