#pragma once
#include "ui/menus/menu.h"

namespace PlayerView {
// Shows the number of the present district, counted from 0. Nothing opens this menu yet.
class RoomStartMenu : public Menu {
 public:
  Ref<SmartText> Dungeon, Battle;
  FIELDS(entrance, m_panel, ContentAreaTm, m_titleText, m_closeButton, Dungeon, Battle)

  Routine<> preShowRoutine(MenuEntry) override;
  void onGoButtonClicked() {}  // does nothing yet
  CALLS(onGoButtonClicked)
  COMPONENT(RoomStartMenu)
};

// Nothing opens this menu yet.
class RoomTransitionMenu : public Menu {
 public:
  FIELDS(entrance, m_panel, ContentAreaTm, m_titleText, m_closeButton)

  void onNextButtonClicked() {}
  CALLS(onNextButtonClicked)
  COMPONENT(RoomTransitionMenu)
};
}  // namespace PlayerView
