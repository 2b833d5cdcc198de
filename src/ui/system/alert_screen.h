#pragma once
#include "engine/screens/text.h"

namespace PlayerView {
// The device's own question, before everything else: platform::visibleAlert().
class AlertScreen : public Component {
 public:
  Ref<SceneObject> m_content;
  Ref<Text> m_title, m_message;
  std::vector<Ref<Text>> m_buttons;  // the words on them
  FIELDS(m_content, m_title, m_message, m_buttons)

  void _Press(int button);
  CALLS(_Press)

 private:
  void enabled() override;
  void show();
  COMPONENT(AlertScreen)
};
}  // namespace PlayerView
