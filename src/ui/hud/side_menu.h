#pragma once
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "engine/motion/tween.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "engine/system/token.h"
#include "view/events.h"

namespace PlayerView {
// A button of the HUD that opens a menu. While its feature is locked, the button shows a padlock, and a tap
// explains why.
class MenuDoor : public Component {
 public:
  data::FeatureType feature{};  // feature to which the button leads; NONE: the button is never locked
  data::MenuType menu{};
  Name<"menu body"> content;
  int tab = -1;  // the tab to open; -1: the menu decides
  Ref<Image> Icon;
  Ref<SmartText> Text, District;
  Ref<SceneObject> Lock;
  // Design pixels by which the label moves up while the button also shows which district unlocks the feature.
  float makesRoom = 24;
  FIELDS(feature, menu, content, tab, Icon, Text, District, Lock, makesRoom)

  bool isAvailable() const;
  void refresh();

 private:
  void enabled() override;
  void onFeature(data::FeatureType) { refresh(); }
  void onClicked();
  void showLockReason();
  bool leadsBackToStory() const;  // true for the campaign's button during a hunt
  COMPONENT(MenuDoor)
};

// Whether a lesson needs the side menu or the buttons over a monster's card. They must not close then.
bool lessonNeedsMonsterScreens();

// A small menu that opens above its button. It has the buttons for which the lowest row of the HUD has no
// space.
class HamburgerUI : public Component {
 public:
  Ref<SceneObject> m_menuContainer, m_menuButton;
  FIELDS(m_menuContainer, m_menuButton)

  bool IsOpen() const { return m_active; }
  void _Open();  // opens the menu, or closes it if it is open
  void _Close();
  void closeUnlessContains(const SceneObject& target);  // closes the menu, unless `target` is a part of it
  void SetMenuCTA(bool isHighlighted);                  // highlights the menu's button; nothing calls it yet
  CALLS(_Open, _Close)

 private:
  void enabled() override;
  void disabled() override { m_backKey = {}; }
  void onTouched(Ref<SceneObject>);
  void onMenuChanged(const MenuPlace&, const MenuPlace& entered) {
    // Close the side menu when a screen opens, but not for a tooltip about its buttons. `NONE`: the last menu
    // has closed.
    if (entered.menu != data::MenuType::NONE && entered.menu != data::MenuType::TooltipMenu) _Close();
  }
  bool m_active = false;
  Tween m_moving;
  Token m_backKey;
  COMPONENT(HamburgerUI)
};
}  // namespace PlayerView
