#pragma once
#include "engine/screens/image.h"
#include "ui/menus/menu.h"
#include "ui/menus/openings.h"

namespace PlayerView {
// Something worth knowing: a picture, a few words, one way on.
class PopupContent : public MenuContent {
 public:
  Ref<SceneObject> m_itemHolder;
  Ref<Image> m_itemIcon;
  Ref<Text> m_itemDescription, m_buttonText;
  FIELDS(m_itemHolder, m_itemIcon, m_itemDescription, m_buttonText)

  void onPreShow(const std::any& parameter) override;
  std::string title() const override { return m_shown.title; }
  bool AllowsClosingViaBackButton() const override { return !m_shown.hideCloseButton; }
  void ExecuteCTA();

 private:
  Routine<> closeLater(double seconds);

  menus::Info m_shown;
  RoutineHandle m_autoClose;
  CALLS(ExecuteCTA)
  COMPONENT(PopupContent)
};

// A question with two answers. Whoever closes it has said no.
class ConfirmationPopupContent : public MenuContent {
 public:
  Ref<Text> m_question, m_yesText, m_noText;
  FIELDS(m_question, m_yesText, m_noText)

  void onPreShow(const std::any& parameter) override;
  std::string title() const override { return m_asked.title; }
  void _Yes();

 private:
  menus::Question m_asked;
  CALLS(_Yes, _Close)
  COMPONENT(ConfirmationPopupContent)
};
}  // namespace PlayerView
