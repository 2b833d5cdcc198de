#pragma once
#include "ui/menus/menu.h"

namespace PlayerView {
// A technical message. It can be answered whatever else keeps the player's hands off, and time stands still
// behind it. MessagePopupMenu shows the same content without insisting.
class TechPopupMenu : public Menu {
 public:
  Routine<> preShowRoutine(data::MenuContentType, std::any parameter) override;
  Routine<> hideRoutine(bool instant) override;

 private:
  Token m_insists, m_pause;
  COMPONENT(TechPopupMenu)
};

class TechPopupContent : public MenuContent {
 public:
  struct InputParameters {
    std::string Title, Message, ButtonText;  // without a title "Info", without a button's text "OK"
  };
  Ref<Text> Message, ButtonTextComp;
  FIELDS(Message, ButtonTextComp)

  void onPreShow(const std::any& parameters) override;
  std::string title() const override { return m_title; }

 private:
  std::string m_title;
  CALLS(_Close)
  COMPONENT(TechPopupContent)
};
}  // namespace PlayerView
