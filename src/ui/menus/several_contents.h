#pragma once
#include "engine/motion/tween.h"
#include "ui/menus/menu.h"
#include "ui/widgets/badge.h"
#include "ui/widgets/icon_with_text.h"

// Popups that hold more than one content, and the tabs below them.
namespace PlayerView {
// A tab below a popup. The open one is of paper, as the popup is.
class PopupTab : public IconWithText {
 public:
  Ref<Badge> Notifier;
  FIELDS(Background, Icon, Text, Notifier)

  void open(bool);
  COMPONENT(PopupTab)
};

// Contents that lie upon each other like cards: the back key takes the topmost away. A content may have tabs
// of its own; which one is open is remembered for the next time.
class StackedPopupMenu : public Menu {
 public:
  Ref<SceneObject> BackButtonRoot, TabsRoot;
  std::vector<Ref<PopupTab>> TabButtons;
  FIELDS(entrance, m_panel, m_contentArea, m_titleText, m_closeButton, BackButtonRoot, TabsRoot, TabButtons)

  // They fade into each other. What is asked for meanwhile is refused.
  void pushContent(const MenuEntry&);
  void popContent();
  bool Animating() const { return m_change.running(); }

  int getActiveTabIndex() const { return m_activeTabIdx; }
  void setActiveTabIndex(int);

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> hideRoutine(bool instant) override;
  bool ConsumeBackButton() override;

 private:
  Routine<> push(Ref<MenuContent> below);
  Routine<> pop();
  const Tween& crossFade(const Ref<MenuContent>& goes, const Ref<MenuContent>& comes);
  void refreshButtons();
  void onTabButtonClicked(int index);

  RoutineHandle m_change;
  Tween m_fade;
  int m_activeTabIdx = 0;
  CALLS(onCloseButtonClicked, onBackgroundOverlayClicked, popContent, onTabButtonClicked)
  COMPONENT(StackedPopupMenu)
};

// Several contents, one behind each tab. Each is prepared when its tab opens, and cleaned up when another one
// does.
//   openAbove(menus::Tabs{.contents = {menus::…, menus::…}});
class TabbedPopupMenu : public Menu {
 public:
  Ref<SceneObject> TabsRoot;
  std::vector<Ref<PopupTab>> TabButtons;
  FIELDS(entrance, m_panel, m_contentArea, m_titleText, m_closeButton, TabsRoot, TabButtons)

  int getActiveTabIndex() const { return m_activeTabIdx; }
  void setActiveTabIndex(int);
  void refreshTabs();  // what waits behind them may have changed

  Routine<> preShowRoutine(MenuEntry) override;

 private:
  void onTabButtonClicked(int index);

  std::vector<MenuEntry> m_entries;
  std::vector<Ref<MenuContent>> m_tabContentObjects;
  int m_activeTabIdx = 0;
  RoutineHandle m_turns;
  CALLS(onCloseButtonClicked, onBackgroundOverlayClicked, onTabButtonClicked)
  COMPONENT(TabbedPopupMenu)
};
}  // namespace PlayerView
