#pragma once
#include "engine/motion/tween.h"
#include "ui/menus/menu.h"
#include "ui/widgets/badge.h"
#include "ui/widgets/icon_with_text.h"

namespace PlayerView {
// A tab below a popup. The open tab has the colour of the popup's paper.
class PopupTab : public IconWithText {
 public:
  Ref<Badge> Notifier;
  FIELDS(Background, Icon, Text, Notifier)

  void open(bool looksOpen);
  COMPONENT(PopupTab)
};

// A popup whose contents lie on each other like cards. The back key removes the topmost one.
class StackedPopupMenu : public Menu {
 public:
  Ref<SceneObject> BackButtonRoot, TabsRoot;
  std::vector<Ref<PopupTab>> TabButtons;
  FIELDS(entrance, m_panel, ContentAreaTm, m_titleText, m_closeButton, BackButtonRoot, TabsRoot, TabButtons)

  // Adds a content on top of the others, with a fade. Does nothing while another fade runs.
  void pushContent(const MenuEntry&);
  // Removes the topmost content, with a fade. Does nothing while another fade runs, or if it is the only
  // content.
  void popContent();
  bool Animating() const { return m_change.running(); }

  int getActiveTabIndex() const { return m_activeTabIdx; }
  void setActiveTabIndex(int);

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> hideRoutine(bool instant) override;
  bool ConsumeBackButton() override;

 private:
  Routine<> fadeInTopContent(Ref<MenuContent> below);
  Routine<> closeTopContent();
  const Tween& crossFade(const Ref<MenuContent>& goes, const Ref<MenuContent>& comes);
  void refreshButtons();
  void onTabButtonClicked(int index);

  RoutineHandle m_change;
  Tween m_fade;
  int m_activeTabIdx = 0;
  CALLS(onCloseButtonClicked, onBackgroundOverlayClicked, popContent, onTabButtonClicked)
  COMPONENT(StackedPopupMenu)
};

// A popup with several tabs. A change of the tab calls onCleanup() of the old content and onPreShow() of the
// new one.
class TabbedPopupMenu : public Menu {
 public:
  Ref<SceneObject> TabsRoot;
  std::vector<Ref<PopupTab>> TabButtons;
  FIELDS(entrance, m_panel, ContentAreaTm, m_titleText, m_closeButton, TabsRoot, TabButtons)

  int getActiveTabIndex() const { return m_activeTabIdx; }
  void setActiveTabIndex(int);
  void refreshTabs();  // updates the tabs: titles or icons, badges, and which one is open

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
