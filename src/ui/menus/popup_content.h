#pragma once
#include "engine/screens/image.h"
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"

namespace PlayerView {
// Shows a text and one button, and a picture if one is given.
class PopupContent : public Shows<menus::Info> {
 public:
  Ref<SceneObject> m_itemHolder;
  Ref<Image> m_itemIcon;
  Ref<SmartText> m_itemDescription, m_buttonText;
  FIELDS(m_itemHolder, m_itemIcon, m_itemDescription, m_buttonText)

  void onPreShow() override;
  std::string title() const override { return m_shown.title; }
  bool AllowsClosingViaBackButton() const override { return !m_shown.hideCloseButton; }
  void ExecuteCTA();

 private:
  Routine<> closeLater(double seconds);

  RoutineHandle m_autoClose;
  CALLS(ExecuteCTA)
  COMPONENT(PopupContent)
};

// A question with two answers. If the player closes the popup without an answer, `Question::answer` does not
// change.
class ConfirmationPopupContent : public Shows<menus::Question> {
 public:
  Ref<SmartText> m_question, m_yesText, m_noText;
  FIELDS(m_question, m_yesText, m_noText)

  void onPreShow() override;
  std::string title() const override { return m_shown.title; }
  void _Yes() { answer(true); }
  void _No() { answer(false); }

 private:
  void answer(bool yes);
  CALLS(_Yes, _No)
  COMPONENT(ConfirmationPopupContent)
};

// Asks whether to leave the game.
class ExitPopupContent : public Shows<menus::Exit> {
 public:
  Ref<SmartText> m_exitText, m_resumeText;
  FIELDS(m_exitText, m_resumeText)

  void onPreShow() override;
  std::string title() const override;
  void _Exit() { closeAndCall(m_shown.ExitCallback); }
  void _Resume() { closeAndCall(m_shown.ResumeCallback); }

 private:
  void closeAndCall(const std::function<void()>& callback);
  CALLS(_Exit, _Resume)
  COMPONENT(ExitPopupContent)
};

// Asks whether the game may send notifications. Nothing in the game opens it yet.
class EnableNotificationsIOS : public Shows<menus::MayNotify> {
 public:
  std::string title() const override;
  void _ClickOk();
  FIELDS()

 private:
  CALLS(_ClickOk)
  COMPONENT(EnableNotificationsIOS)
};
}  // namespace PlayerView
