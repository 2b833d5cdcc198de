#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/screens/smart_text.h"
#include "engine/screens/sprite_resources.h"
#include "engine/system/token.h"
#include "ui/openings/opening.h"

namespace data {
enum class MenuContentType : int;
enum class MenuType : int;
}  // namespace data

namespace PlayerView {
class Menu;
class ScreenTransitionEffect;

// The content of a menu, without its frame. Many contents have their own template in
// Prefabs/UI/MenuContents/.
class MenuContent : public Component {
 public:
  Ref<Menu> m_contentMenu;  // the menu that shows this content, or did so last

  // ---- Callbacks, in the order in which they are called
  // Receives the parameters with which the menu was opened: see `Shows`.
  virtual void receiveEntry(const MenuEntry&) {}
  virtual void onPreShow() {}                // called before the player sees the content
  virtual Routine<> onShow() { co_return; }  // the player cannot use the menu until this routine ends
  // Updates what is shown, for example after the events in refreshAfter(), or when the player returns from a
  // menu above.
  virtual void onRefresh() {}
  // Runs before the closing animation. Not called if the menu closes at once, without an animation.
  virtual Routine<> onHide() { co_return; }
  virtual void onCleanup() {}  // called when the content closes, once for each onPreShow()

  // ---- Tab in a TabbedPopupMenu
  virtual std::string TabTitle() const { return title(); }  // shown only if TabSprite() is empty
  virtual Sprite TabSprite() const { return {}; }
  virtual bool UnlockNotificationActive() const { return false; }
  virtual bool UpgradeNotificationActive() const { return false; }

  // ---- Tabs of this content, if a StackedPopupMenu shows it. A tab without a title is hidden
  virtual bool UsesTabs() const { return false; }
  virtual std::string getTitleForTab(int /*index*/) const { return {}; }
  virtual void onTabButtonClicked(int /*index*/) {}

  // ---- Functions that the menu calls. If an on…Clicked() returns true, the menu does not close by itself
  virtual std::string title() const { return {}; }
  virtual int ActiveTabIndex() const { return -1; }  // -1: there are no tabs
  virtual bool PauseGame() const { return false; }
  virtual bool AllowsClosingViaBackButton() const { return true; }
  // Only for tooltips. False: a tap on the tooltip closes it, like a tap anywhere else.
  virtual bool CapturesInput() const { return true; }
  virtual bool onCloseButtonClicked() { return false; }
  virtual bool onBackgroundOverlayClicked() { return false; }
  virtual bool onBackButtonClicked() { return false; }
  // Called when the player taps the main button of a MiniPopupMenu. If this returns false, the popup closes.
  virtual bool onMainButtonClicked() { return false; }
  virtual void onInfoButtonClicked() {}

  // ---- Closing the menu, and whether it is on top
  // Closes the menu that shows this content, and a tooltip above it. If another menu is on top, that one
  // closes instead.
  void _Close();
  bool isOnTop() const;        // whether this menu is open, and nothing covers it or is about to
  Routine<> closeWhenOnTop();  // closes the menu as soon as nothing covers it
  // Closes the menu as soon as no other one is opening or closing. Does nothing if another one is then on
  // top.
  Routine<> closeIfOnTop();

  // ---- Tokens that the content holds, and refreshing after events
  // Releases all tokens that were passed to holdWhileShown(), for example one that pauses the fight.
  void releaseHolds();

 protected:
  // Keeps the token until after onCleanup(). Call it in onPreShow():
  //   holdWhileShown(GameLogic::holdFight());
  void holdWhileShown(Token held) { m_held.push_back(std::move(held)); }
  // Makes this content higher on slim phones, so that its popup fills them, too. `height`: its height in
  // design pixels on other phones, as in its template. Call it in onPreShow().
  void growOnSlimPhones(float height);
  // Calls onRefresh() in the frame after any of these events, while the content is shown. Call this in
  // enabled().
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

// Base class of menu contents with parameters, which are in `m_shown`. Record: the type of the parameters.
template <class Record, class Base = MenuContent>
class Shows : public Base {
 public:
  void receiveEntry(const MenuEntry& entry) override { m_shown = entry.as<Record>(); }

 protected:
  Record m_shown;
};

// How a menu appears and disappears. `Message`: appears at once. `Stage`: opens and closes while the whole
// screen is black for a moment.
ENUM(MenuEntrance, None, Popup, Sheet, Fade, Tooltip, Message, Stage)

// A menu, such as a popup or a sliding panel. Each menu has a template in Prefabs/UI/Menus/, named like its
// data::MenuType.
class Menu : public Component {
 public:
  MenuEntrance entrance{};
  // Set this for a menu that covers the whole screen. While the menu is open, nothing behind it is drawn.
  bool hidesFight = false;
  // Only for MenuEntrance::Stage. False: the menu closes like a popup, without a black screen.
  bool closesInBlack = true;
  // The part that moves or grows when the menu opens. None: the whole menu.
  Ref<SceneObject> m_panel;
  // The object that receives the menu's content. None: the content is a part of the menu's own template.
  Ref<SceneObject> ContentAreaTm;
  Ref<SmartText> m_titleText;
  Ref<SceneObject> m_closeButton;
  WORDS(entrance)
  FIELDS(entrance, hidesFight, m_panel, ContentAreaTm, m_titleText, m_closeButton)

  data::MenuType MenuType{};
  // True: the player has swiped the panel away. It is moving already, so it starts to close at full speed.
  bool LastClosingTriggeredFromSwipe = false;
  data::MenuContentType activeContentType() const;
  Ref<MenuContent> activeContentObject() const;
  // Whether this content is open in this menu: true from the content's onPreShow() until its onCleanup().
  bool shows(const MenuContent&) const;

  // MenuSystem calls this function and showRoutine() when the menu opens, and hideRoutine() when it closes.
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
  Routine<> animateOpeningOrClosing(bool isOpening);
  // Returns the effect that changes from the old screen to the new one; null if this menu does not use the
  // effect.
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
  Token m_pause;
  // Tokens in `m_covers` keep the cameras from drawing; those in `m_hidesBelow` hide the screens below this
  // menu.
  std::vector<Token> m_covers, m_hidesBelow;
  COMPONENT(Menu)
};
}  // namespace PlayerView
