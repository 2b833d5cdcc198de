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

// The part of a menu inside its frame, such as a list or a question.
class MenuContent : public Component {
 public:
  Ref<Menu> m_contentMenu;  // the menu that shows this content, or did so last

  // ---- Callbacks, in the order in which they are called
  // Receives the parameters with which the menu was opened: see `Shows`.
  virtual void receiveEntry(const MenuEntry&) {}
  virtual void onPreShow() {}                // called before the player sees the content
  virtual Routine<> onShow() { co_return; }  // the player can touch nothing until this ends
  // Updates what is shown, for example when a menu above this one has closed.
  virtual void onRefresh() {}
  virtual Routine<> onHide() { co_return; }  // called before the menu closes with an animation
  virtual void onCleanup() {}                // called when the content closes, once for each onPreShow()

  // ---- Tab in a TabbedPopupMenu
  virtual std::string TabTitle() const { return title(); }  // shown only if TabSprite() is empty
  virtual Sprite TabSprite() const { return {}; }
  virtual bool UnlockNotificationActive() const { return false; }
  virtual bool UpgradeNotificationActive() const { return false; }

  // ---- Tabs of this content in a StackedPopupMenu
  virtual bool UsesTabs() const { return false; }
  // A tab with an empty title is hidden.
  virtual std::string getTitleForTab(int /*index*/) const { return {}; }
  virtual void onTabButtonClicked(int /*index*/) {}

  // ---- Functions that the menu calls. If an on…Clicked() function returns false, the menu closes
  virtual std::string title() const { return {}; }
  virtual int ActiveTabIndex() const { return -1; }  // -1: there are no tabs
  virtual bool PauseGame() const { return false; }
  virtual bool AllowsClosingViaBackButton() const { return true; }
  // Whether a tooltip stays open when the player taps it.
  virtual bool CapturesInput() const { return true; }
  virtual bool onCloseButtonClicked() { return false; }
  virtual bool onBackgroundOverlayClicked() { return false; }
  virtual bool onBackButtonClicked() { return false; }
  virtual bool onMainButtonClicked() { return false; }  // only called by a MiniPopupMenu
  virtual void onInfoButtonClicked() {}

  // Closes the topmost menu, even if it is not the one with this content.
  void _Close();
  bool isOnTop() const;        // whether nothing covers this menu, and no menu is opening or closing
  Routine<> closeWhenOnTop();  // closes the menu as soon as nothing covers it
  void releaseHolds();         // releases the tokens of holdWhileShown(), the last one first

 protected:
  // Keeps the token until the content closes. Call this in onPreShow().
  void holdWhileShown(Token held) { m_held.push_back(std::move(held)); }
  // Calls onRefresh() after each of these events. Call this in enabled().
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

// Base class of menu contents that are opened with parameters of type Record.
template <class Record, class Base = MenuContent>
class Shows : public Base {
 public:
  void receiveEntry(const MenuEntry& told) override { m_shown = told.as<Record>(); }

 protected:
  Record m_shown;  // the parameters with which the menu was opened
};

// How a menu appears and disappears.
ENUM(MenuEntrance, None, Popup, Sheet, Fade, Tooltip,
     Message,  // appears at once
     Stage)    // covers the fight at once, while a picture of the old screen fades away

// The frame of a menu, such as the background, title and close button of a popup.
class Menu : public Component {
 public:
  MenuEntrance entrance{};
  bool hidesFight = false;  // true: nothing behind the open menu is drawn
  // The part that moves or grows when the menu opens. None: the whole menu.
  Ref<SceneObject> m_panel;
  Ref<SceneObject> m_contentArea;  // the parent of the content; none if the menu's own template contains it
  Ref<Text> m_titleText;
  Ref<SceneObject> m_closeButton;
  WORDS(entrance)
  FIELDS(entrance, hidesFight, m_panel, m_contentArea, m_titleText, m_closeButton)

  data::MenuType MenuType{};
  bool LastClosingTriggeredFromSwipe = false;  // whether the player has just swiped the panel away
  data::MenuContentType activeContentType() const;
  Ref<MenuContent> activeContentObject() const;
  // Whether this content is open in this menu.
  bool shows(const MenuContent&) const;

  // ---- Called by MenuSystem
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
  // Returns the effect that fades into this menu; null unless `entrance` is Stage.
  Ref<ScreenTransitionEffect> transition() const;

  // One of the pages that are open in this menu. Only the last one is visible.
  struct Shown {
    MenuContentId body;
    Ref<MenuContent> content;
  };
  std::vector<Shown> m_contents;
  void prepare(const MenuEntry&);
  void showTitleOf(const MenuContent&);
  void removeLastContent();

 private:
  Token m_pause, m_slow;
  std::vector<Token> m_covers, m_hidesBelow;  // stop the cameras, and hide the screens below this menu
  COMPONENT(Menu)
};
}  // namespace PlayerView
