#pragma once
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"

namespace PlayerView {
// Shows a technical message, which the player can answer even while input is disabled. Nothing in the game
// opens it yet.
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
  Ref<SmartText> Message, ButtonTextComp;
  FIELDS(Message, ButtonTextComp)

  void onPreShow() override;
  std::string title() const override;

 private:
  CALLS(_Close)
  COMPONENT(TechPopupContent)
};
}  // namespace PlayerView
