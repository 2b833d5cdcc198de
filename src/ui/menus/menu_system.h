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

// Opens, stacks and closes all menus, one change at a time.
class MenuSystem : public Component {
 public:
  // ---- Creating, opening and closing menus

  // Opens a menu, if its screen exists. MenuType::NONE closes all menus instead. While refusesMenuChanges()
  // is true, does nothing and returns an empty handle.
  RoutineHandle transitionToMenu(MenuEntry, bool closeTopmost = false, bool closeTooltip = true);
  // Closes the topmost menu, if that is possible now. If `closeTooltip` is true, closes a tooltip together
  // with the menu below it.
  RoutineHandle returnToPreviousMenu(bool closeTooltip);
  // Closes this menu, even if other menus are open above it. `instant`: without an animation.
  RoutineHandle closeMenu(data::MenuType, bool instant);
  RoutineHandle waitAndCloseAllMenus();
  RoutineHandle instantCloseAllMenus();
  RoutineHandle closeAllMenusAndTransitionToNewMenu(MenuEntry);
  // Opens the menu as soon as no other menu is open and no transition is running. A sliding panel may stay
  // open.
  RoutineHandle waitAndTransitionToNewMenu(MenuEntry);
  RoutineHandle waitForMenuToBeClosed(data::MenuType);

  bool ensureExists(const MenuEntry&);

  // ---- The state of the menus
  bool InTransition() const { return m_transition.on(); }
  Wait untilNoTransition();  // waits until no menu is opening or closing
  // Whether transitionToMenu() and returnToPreviousMenu() do nothing now, because another menu is opening or
  // closing.
  bool refusesMenuChanges() const;
  bool hasQueuedMenu() const { return m_awaited.on(); }  // whether a menu is waiting to open
  bool IsInMenu() const { return !m_activeMenuStack.empty(); }
  Ref<Menu> topmostActiveMenu() const { return IsInMenu() ? m_activeMenuStack.back() : Ref<Menu>(); }
  data::MenuType topmostActiveMenuType() const;
  bool menuTypeInActiveStack(data::MenuType) const;
  bool menuContentTypeInActiveStack(data::MenuContentType) const;
  // Returns the open panel that covers the lower half of the fight; none if there is none.
  Ref<Menu> currentSlidingPanel() const;
  bool CanReturnToPreviousMenu() const;
  // The last menu from which another menu was opened. Only CTAButtonTracker reads this.
  data::MenuType PreviousMenu{};

  // ---- Values that screens and lessons share
  int TutorialTabOverride = -1;  // the tab that a lesson has chosen for the store's next opening; -1: none
  bool StoreIsVeiled = false;    // true: a lesson darkens the store, except the part that it explains
  std::string InspectedMonster;  // the id of the monster whose profile was shown last

 private:
  void enabled() override;
  void update() override;
  void closeAllWhenHuntEnds() { instantCloseAllMenus(); }

  Routine<> transitionRoutine(MenuEntry, bool closeTopmost, bool closeTooltip);
  Routine<> makeRoomFor(data::MenuType, bool closeTopmost, bool closeTooltip);
  Routine<bool> tryShow(Ref<Menu>, MenuEntry, bool isNew);
  Routine<> returnRoutine(bool closeTooltip);
  Routine<> closeRoutine(data::MenuType, bool instant);
  Routine<> closeAllRoutine();
  Routine<> closeAllInstantlyRoutine();
  Routine<> waitAndOpen(MenuEntry, bool closeAllFirst);
  Routine<> untilNotTopmost(data::MenuType);
  Routine<> goBack(bool closeTooltip);
  Routine<> popMenu(bool instant);
  Routine<> closeInStack(data::MenuType, bool instant);
  Routine<> hide(Ref<Menu>, bool instant);
  Ref<Menu> findOpen(data::MenuType) const;  // returns none if no menu of this type is open
  // Returns the menu, and creates it the first time. Returns null if it has no template.
  Menu* getOrCreateMenu(data::MenuType);
  MenuPlace typeContentAndTabOf(const Ref<Menu>&) const;

  std::map<data::MenuType, Ref<Menu>> m_menus;
  std::vector<Ref<Menu>> m_activeMenuStack;  // the last one is on top
  Switch m_transition, m_awaited;
  // On while closeMenu() or instantCloseAllMenus() closes menus. New menus open only afterwards.
  Switch m_goes;
  Token m_input, m_bossWaits, m_backKey;
};
}  // namespace PlayerView
