#pragma once
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"

namespace PlayerView {
// A technical message. It can be answered whatever else keeps the player's hands off, and time stands still
// behind it. MessagePopupMenu shows the same content without insisting.
class TechPopupMenu : public Menu {
 public:
  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> hideRoutine(bool instant) override;

 private:
  Token m_insists, m_pause;
  COMPONENT(TechPopupMenu)
};

class TechPopupContent : public Shows<menus::Message> {
 public:
  Ref<Text> Message, ButtonTextComp;
  FIELDS(Message, ButtonTextComp)

  void onPreShow() override;
  std::string title() const override;

 private:
  CALLS(_Close)
  COMPONENT(TechPopupContent)
};
}  // namespace PlayerView
