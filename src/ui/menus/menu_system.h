#pragma once
#include <any>
#include <map>
#include <string>
#include <vector>

#include "data/enums/menus.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "view/events.h"

namespace PlayerView {
class Menu;

// Opens, stacks and closes all menus, one change after the other. A change that is asked for while another
// one runs is refused, so that a hasty finger opens nothing twice; whoever must not lose his waits.
class MenuSystem : public Component {
 public:
  // ---- changes. Each gives the routine that makes it; a refused one does not run
  RoutineHandle transitionToMenu(data::MenuType, data::MenuContentType = {}, std::any parameter = {},
                                 bool closeTopmost = false, bool closeTooltip = true);
  RoutineHandle returnToPreviousMenu(bool closeTooltip);
  RoutineHandle closeMenu(data::MenuType, bool instant);  // wherever it lies
  RoutineHandle waitAndCloseAllMenus();
  RoutineHandle instantCloseAllMenus();
  RoutineHandle closeAllMenusAndTransitionToNewMenu(data::MenuType, data::MenuContentType,
                                                    std::any parameter);
  // Once no popup is open: the player reads one after the other.
  RoutineHandle waitAndTransitionToNewMenu(data::MenuType, data::MenuContentType, std::any parameter);
  RoutineHandle waitForMenuToBeClosed(data::MenuType);

  // ---- what is open
  bool InTransition() const { return m_transition.on(); }
  bool IsInMenu() const { return !m_activeMenuStack.empty(); }
  Ref<Menu> topmostActiveMenu() const { return IsInMenu() ? m_activeMenuStack.back() : Ref<Menu>(); }
  data::MenuType topmostActiveMenuType() const;
  bool menuTypeInActiveStack(data::MenuType) const;
  bool menuContentTypeInActiveStack(data::MenuContentType) const;
  Ref<Menu> slidingMenu() const;  // an open one: it hides the lower half of the fight
  bool CanReturnToPreviousMenu() const;
  data::MenuType PreviousMenu{};  // what lay on top before the latest one came

  // ---- what screens and lessons tell each other
  int TutorialTabOverride = -1;  // the tab on which the store opens next; -1: it decides
  bool StoreIsVeiled = false;    // only what a lesson is about is bright
  std::string InspectedMonster;  // whose profile is shown

 private:
  void enabled() override;
  void update() override;
  void onWanted(const MenuPlace&);

  Routine<> transitionRoutine(data::MenuType, data::MenuContentType, std::any, bool closeTopmost,
                              bool closeTooltip);
  Routine<> returnRoutine(bool closeTooltip);
  Routine<> closeRoutine(data::MenuType, bool instant);
  Routine<> closeAllRoutine();
  Routine<> closeAllInstantlyRoutine();
  Routine<> waitRoutine(data::MenuType, data::MenuContentType, std::any, bool closeAllFirst);
  Routine<> untilClosed(data::MenuType);
  Routine<> goBack(bool closeTooltip);
  Routine<> popMenu(bool instant);
  Routine<> takeOut(data::MenuType, bool instant);
  Routine<> hide(Ref<Menu>, bool instant);
  Menu* menuOf(data::MenuType);  // made when it is first opened; none if it has no template

  std::map<data::MenuType, Ref<Menu>> m_menus;
  std::vector<Ref<Menu>> m_activeMenuStack;  // the last one lies on top
  Switch m_transition;
  Token m_input, m_bossWaits, m_backKey;
};
}  // namespace PlayerView
