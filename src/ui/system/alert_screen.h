#pragma once
#include "engine/screens/smart_text.h"

namespace PlayerView {
// Shows the device's alert, platform::visibleAlert(), in front of everything else.
class AlertScreen : public Component {
 public:
  Ref<SceneObject> m_content;
  Ref<SmartText> m_title, m_message;
  std::vector<Ref<SmartText>> m_buttons;  // the labels of the buttons
  FIELDS(m_content, m_title, m_message, m_buttons)

  void _Press(int button);
  CALLS(_Press)

 private:
  void enabled() override;
  void show();
  COMPONENT(AlertScreen)
};
}  // namespace PlayerView
