#pragma once
#include "ui/menus/menu.h"

// Pauses between two rooms. No run makes one.
namespace PlayerView {
// Says which floor comes next.
class RoomStartMenu : public Menu {
 public:
  Ref<Text> Dungeon, Battle;
  FIELDS(entrance, m_panel, m_contentArea, m_titleText, m_closeButton, Dungeon, Battle)

  Routine<> preShowRoutine(MenuEntry) override;
  void onGoButtonClicked() {}  // nothing waits for it
  CALLS(onGoButtonClicked)
  COMPONENT(RoomStartMenu)
};

class RoomTransitionMenu : public Menu {
 public:
  FIELDS(entrance, m_panel, m_contentArea, m_titleText, m_closeButton)

  void onNextButtonClicked() {}
  CALLS(onNextButtonClicked)
  COMPONENT(RoomTransitionMenu)
};
}  // namespace PlayerView
