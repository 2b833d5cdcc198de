#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "ui/openings/opening.h"
#include "view/events.h"

namespace data {
enum class MenuContentType : int;
enum class MenuType : int;
}  // namespace data

namespace PlayerView {
class Menu;

// Opens, stacks and closes all menus, one change after the other. A change that is asked for while another
// one runs is refused, so that a hasty finger opens nothing twice; whoever must not lose his waits.
class MenuSystem : public Component {
 public:
  // ---- changes. Each gives the routine that makes it; a refused one does not run
  // One to a screen that is not built yet says so in the log, and leaves all as it is.
  RoutineHandle transitionToMenu(MenuEntry, bool closeTopmost = false, bool closeTooltip = true);
  RoutineHandle returnToPreviousMenu(bool closeTooltip);
  RoutineHandle closeMenu(data::MenuType, bool instant);  // wherever it lies
  RoutineHandle waitAndCloseAllMenus();
  RoutineHandle instantCloseAllMenus();
  RoutineHandle closeAllMenusAndTransitionToNewMenu(MenuEntry);
  // Once no popup is open: the player reads one after the other.
  RoutineHandle waitAndTransitionToNewMenu(MenuEntry);
  RoutineHandle waitForMenuToBeClosed(data::MenuType);

  bool isBuilt(const MenuEntry&);

  // ---- what is open
  bool InTransition() const { return m_transition.on(); }
  // What a hasty finger asks for meanwhile. While somebody's words go by themselves his hands are free, and
  // what he taps then follows them.
  bool refusesTaps() const;
  bool hasQueuedMenu() const { return m_awaited.on(); }  // a screen opens as soon as there is room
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
  void closeForEndOfHunt() { instantCloseAllMenus(); }

  Routine<> transitionRoutine(MenuEntry, bool closeTopmost, bool closeTooltip);
  Routine<> returnRoutine(bool closeTooltip);
  Routine<> closeRoutine(data::MenuType, bool instant);
  Routine<> closeAllRoutine();
  Routine<> closeAllInstantlyRoutine();
  Routine<> waitRoutine(MenuEntry, bool closeAllFirst);
  Routine<> untilClosed(data::MenuType);
  Routine<> goBack(bool closeTooltip);
  Routine<> popMenu(bool instant);
  Routine<> takeOut(data::MenuType, bool instant);
  Routine<> hide(Ref<Menu>, bool instant);
  Menu* menuOf(data::MenuType);  // made when it is first opened; none if it has no template
  MenuPlace placeOf(const Ref<Menu>&) const;
  bool hasJustClosed() const;

  std::map<data::MenuType, Ref<Menu>> m_menus;
  std::vector<Ref<Menu>> m_activeMenuStack;  // the last one lies on top
  Switch m_transition, m_awaited;
  Switch m_goes;  // by itself. What he taps then is the next change, before whoever waits for one to end
  Token m_input, m_bossWaits, m_backKey;
  double m_lastOpen = -1;  // when a menu was last to be seen
};
}  // namespace PlayerView
