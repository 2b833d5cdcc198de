#pragma once
#include <any>

#include "data/enums/menus.h"
#include "engine/scene/component.h"
#include "engine/screens/text.h"

namespace PlayerView {
class Menu;

// The body of a screen. A menu shows it in its frame: the template Prefabs/UI/MenuContents/ and its name.
class MenuContent : public Component {
 public:
  Ref<Menu> m_contentMenu;  // the frame, while it is shown

  // ---- what happens to it, in this order
  virtual void onPreShow(const std::any& /*parameter*/) {}  // nobody sees it yet
  virtual void onRefresh() {}                               // what lay over it has closed
  virtual void onCleanup() {}                               // once for each onPreShow

  // ---- what it answers. Who has dealt with a tap himself says true
  virtual std::string title() const { return {}; }
  virtual bool PauseGame() const { return false; }
  virtual bool AllowsClosingViaBackButton() const { return true; }
  virtual bool CapturesInput() const { return true; }  // of a tooltip: no, a tap on it closes it, too
  virtual bool onCloseButtonClicked() { return false; }
  virtual bool onBackgroundOverlayClicked() { return false; }
  virtual bool onBackButtonClicked() { return false; }

  void _Close();  // back to what lies below
};

// How a menu comes and goes.
ENUM(MenuEntrance, None, Popup, Sheet, Fade, Tooltip)

// The frame of a screen: the template Prefabs/UI/Menus/ and the name of its type. Most need no class of their
// own:
//   :Menu Popup
class Menu : public Component {
 public:
  MenuEntrance entrance{};
  Ref<SceneObject> m_panel;        // what moves in; else only fades
  Ref<SceneObject> m_contentArea;  // where the content stands; none if the menu is its own
  Ref<Text> m_titleText;
  Ref<SceneObject> m_closeButton;
  WORDS(entrance)
  FIELDS(entrance, m_panel, m_contentArea, m_titleText, m_closeButton)

  data::MenuType MenuType{};
  data::MenuContentType activeContentType() const { return m_contentType; }
  Ref<MenuContent> activeContentObject() const { return m_content; }

  // ---- called by the menu system
  virtual Routine<> preShowRoutine(data::MenuContentType, std::any parameter);
  virtual Routine<> showRoutine();
  virtual Routine<> hideRoutine(bool instant);
  virtual void onRefresh();
  virtual bool CanClose() const { return true; }
  virtual bool ConsumeBackButton();

  void refreshTitle(const std::string&);
  void setCloseButtonVisibility(bool visible);

  void onCloseButtonClicked();
  void onBackgroundOverlayClicked();
  CALLS(onCloseButtonClicked, onBackgroundOverlayClicked)

 protected:
  Routine<> slide(bool in);

 private:
  data::MenuContentType m_contentType{};
  Ref<MenuContent> m_content;
  Token m_pause, m_slow;
  COMPONENT(Menu)
};
}  // namespace PlayerView
