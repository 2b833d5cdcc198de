#pragma once
#include "engine/screens/smart_text.h"
#include "engine/system/token.h"

namespace PlayerView {
// Draws online::serverErrorPopup(), which tells the player why the game cannot go on. Works before the menus
// exist. Hidden while a dialog of the device is open.
class ServerErrorScreen : public Component {
 public:
  Ref<SceneObject> m_content, m_wifiIcon;
  Ref<SmartText> m_titleText, m_bodyText, m_subText, m_buttonText, m_errorCode, m_trivaneID;
  FIELDS(m_content, m_wifiIcon, m_titleText, m_bodyText, m_subText, m_buttonText, m_errorCode, m_trivaneID)

  // Depending on the error, sends the request again, restarts the game, or opens the support page.
  void _ButtonPress();
  CALLS(_ButtonPress)

 private:
  void enabled() override;
  void show();
  Token m_input;

  COMPONENT(ServerErrorScreen)
};
}  // namespace PlayerView
