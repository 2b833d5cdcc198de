#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/screens/sprites.h"
#include "engine/screens/text.h"
#include "engine/system/token.h"
#include "ui/openings/opening.h"

namespace data {
enum class MenuContentType : int;
enum class MenuType : int;
}  // namespace data

namespace PlayerView {
class Menu;
class ScreenTransitionEffect;

// The body of a screen. A menu shows it in its frame: the template Prefabs/UI/MenuContents/ and its name.
class MenuContent : public Component {
 public:
  Ref<Menu> m_contentMenu;  // the frame, while it is shown

  // ---- what happens to it, in this order
  virtual void hear(const MenuEntry&) {}     // what it is told: see Shows
  virtual void onPreShow() {}                // nobody sees it yet
  virtual Routine<> onShow() { co_return; }  // until it ends nothing can be touched
  virtual void onRefresh() {}                // what lay over it has closed
  virtual Routine<> onHide() { co_return; }  // not if it has to go at once
  virtual void onCleanup() {}                // once for each onPreShow

  // ---- its tab, where it is one of several; a picture counts more than a title
  virtual std::string TabTitle() const { return title(); }
  virtual Sprite TabSprite() const { return {}; }
  virtual bool UnlockNotificationActive() const { return false; }
  virtual bool UpgradeNotificationActive() const { return false; }

  // ---- tabs of its own, below a StackedPopupMenu. One without a title is not shown
  virtual bool UsesTabs() const { return false; }
  virtual std::string getTitleForTab(int /*index*/) const { return {}; }
  virtual void onTabButtonClicked(int /*index*/) {}

  // ---- what it answers. Who has dealt with a tap himself says true
  virtual std::string title() const { return {}; }
  virtual int ActiveTabIndex() const { return -1; }  // if it has tabs
  virtual bool PauseGame() const { return false; }
  virtual bool AllowsClosingViaBackButton() const { return true; }
  virtual bool CapturesInput() const { return true; }  // of a tooltip: no, a tap on it closes it, too
  virtual bool onCloseButtonClicked() { return false; }
  virtual bool onBackgroundOverlayClicked() { return false; }
  virtual bool onBackButtonClicked() { return false; }
  virtual bool onMainButtonClicked() { return false; }  // that of a MiniPopupMenu
  virtual void onInfoButtonClicked() {}

  void _Close();              // back to what lies below
  bool isOnTop() const;       // nothing lies over it, and no menu is on its way
  Routine<> closeByItself();  // what lies over it is read first
  void giveBack();            // what it has taken for as long as it is shown

 protected:
  // What it takes in onPreShow() is given back after onCleanup(), the last first:
  //   whileShown(GameLogic::holdFight());
  void whileShown(Token held) { m_held.push_back(std::move(held)); }
  // What it shows may be old after any of these: onRefresh() follows in the next frame. Belongs in enabled().
  template <class... Events>
  void refreshAfter(Events&... events) {
    m_heard.clear();
    (m_heard.push_back(events.connect([this](const auto&...) { refreshSoon(); })), ...);
  }

 private:
  void refreshSoon();
  Routine<> refreshInNextFrame();
  std::vector<Token> m_held;
  std::vector<Subscription> m_heard;
  RoutineHandle m_refresh;
};

// A screen that is told something, and keeps it:
//   class StoreMenu : public Shows<menus::Store> { … m_shown.tab …
template <class Record, class Base = MenuContent>
class Shows : public Base {
 public:
  void hear(const MenuEntry& told) override { m_shown = told.as<Record>(); }

 protected:
  Record m_shown;
};

// How a menu comes and goes. A message is there at once, and goes as a popup does. Where a stage takes the
// fight's place all changes at once, what lies below included, and what was seen before blends into it.
ENUM(MenuEntrance, None, Popup, Sheet, Fade, Tooltip, Message, Stage)

// The frame of a screen: the template Prefabs/UI/Menus/ and the name of its type. Most need no class of their
// own:
//   :Menu Popup
class Menu : public Component {
 public:
  MenuEntrance entrance{};
  bool hidesFight = false;         // it covers the whole screen: nothing behind it is drawn
  Ref<SceneObject> m_panel;        // what moves in; else only fades
  Ref<SceneObject> m_contentArea;  // where the content stands; none if the menu is its own
  Ref<Text> m_titleText;
  Ref<SceneObject> m_closeButton;
  WORDS(entrance)
  FIELDS(entrance, hidesFight, m_panel, m_contentArea, m_titleText, m_closeButton)

  data::MenuType MenuType{};
  bool LastClosingTriggeredFromSwipe = false;  // it moves already when it closes
  data::MenuContentType activeContentType() const;
  Ref<MenuContent> activeContentObject() const;
  bool shows(const MenuContent&) const;  // from onPreShow() to onCleanup()

  // ---- called by the menu system
  virtual Routine<> preShowRoutine(MenuEntry);
  virtual Routine<> showRoutine();
  virtual Routine<> hideRoutine(bool instant);
  virtual void onRefresh();
  virtual bool CanClose() const { return true; }
  virtual bool ConsumeBackButton();

  void refreshTitle(const std::string&);
  void setCloseButtonVisibility(bool visible);

  virtual void onCloseButtonClicked();
  void onBackgroundOverlayClicked();
  CALLS(onCloseButtonClicked, onBackgroundOverlayClicked)

 protected:
  Routine<> slide(bool in);
  Ref<ScreenTransitionEffect> transition() const;  // if it comes with a stage

  // Most menus show one content. Where there are several, the last one is seen.
  struct Shown {
    MenuContentId body;
    Ref<MenuContent> content;
  };
  std::vector<Shown> m_contents;
  void prepare(const MenuEntry&);
  void showTitleOf(const MenuContent&);
  void removeLastContent();  // the last one

 private:
  Token m_pause, m_slow;
  std::vector<Token> m_covers, m_hidesBelow;  // what cameras see; other screens
  COMPONENT(Menu)
};
}  // namespace PlayerView
