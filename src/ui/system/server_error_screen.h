#pragma once
#include "engine/screens/text.h"
#include "engine/system/token.h"

namespace PlayerView {
// Tells the player that the server could not be reached, or has refused something that cannot be tried again.
// It is there before any menu.
class ServerErrorScreen : public Component {
 public:
  Ref<SceneObject> m_content, m_wifiIcon;
  Ref<Text> m_titleText, m_bodyText, m_subText, m_buttonText, m_errorCode, m_trivaneID;
  FIELDS(m_content, m_wifiIcon, m_titleText, m_bodyText, m_subText, m_buttonText, m_errorCode, m_trivaneID)

  void _ButtonPress();  // tries again, starts the game anew, or leads to those who help
  CALLS(_ButtonPress)

 private:
  void enabled() override;
  void show();
  Token m_input;

  COMPONENT(ServerErrorScreen)
};
}  // namespace PlayerView
