#include "ui/system/alert_screen.h"

#include "engine/scene/scene_object.h"
#include "platform/device/alert_view.h"

namespace PlayerView {
DEFINE_COMPONENT(AlertScreen)

void AlertScreen::enabled() {
  on(platform::alertView().Changed, &AlertScreen::show);
  if (!Text::showsSamples) show();
}

void AlertScreen::show() {
  const auto& alert = platform::alertView();
  m_content->setActive(alert.IsVisible());
  m_title->text = alert.Title;
  m_message->text = alert.Message;
  for (size_t i = 0; i < m_buttons.size(); ++i) {
    const bool wanted = i < alert.Buttons.size();
    m_buttons[i]->object().parent()->setActive(wanted);
    if (wanted) m_buttons[i]->text = alert.Buttons[i];
  }
}

void AlertScreen::_Press(int button) { platform::alertView().Press(button); }
}  // namespace PlayerView
