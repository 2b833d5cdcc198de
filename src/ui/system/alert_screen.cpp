#include "ui/system/alert_screen.h"

#include "engine/content/call.h"
#include "engine/scene/scene_object.h"
#include "platform/device/alert_view.h"

namespace PlayerView {
DEFINE_COMPONENT(AlertScreen)
SPENDING_CALLS(AlertScreen, _Press)

void AlertScreen::enabled() {
  on(platform::visibleAlertChanged(), &AlertScreen::show);
  if (!SmartText::showsSamples) show();
}

void AlertScreen::show() {
  const platform::AlertView* alert = platform::visibleAlert();
  // Switch the buttons off and on. They then ignore taps for a moment: a double tap answers only one alert.
  m_content->setActive(false);
  m_content->setActive(alert);
  if (!alert) return;
  m_title->text = alert->Title;
  m_message->text = alert->Message;
  for (size_t i = 0; i < m_buttons.size(); ++i) {
    const bool wanted = i < alert->Buttons.size();
    m_buttons[i]->object().parent()->setActive(wanted);
    if (wanted) m_buttons[i]->text = alert->Buttons[i];
  }
}

void AlertScreen::_Press(int button) {
  if (auto* alert = platform::visibleAlert()) alert->Press(button);
}
}  // namespace PlayerView
