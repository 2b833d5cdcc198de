#pragma once
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "engine/motion/tween.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "engine/system/token.h"
#include "view/events.h"

namespace PlayerView {
// A way from the fight into a menu. While its feature is locked it keeps its name, and a padlock and the
// district that opens it, if one does, stand beside that. Whoever taps it is told why.
class MenuDoor : public Component {
 public:
  data::FeatureType feature{};  // NONE: always open
  data::MenuType menu{};
  Name<"menu body"> content;
  int tab = -1;  // that is to be open; -1: the menu decides
  Ref<Image> Icon;
  Ref<::Text> Text, District;
  Ref<SceneObject> Lock;
  float makesRoom = 24;  // so far its name moves up for the district
  FIELDS(feature, menu, content, tab, Icon, Text, District, Lock, makesRoom)

  bool isOpen() const;
  void refresh();

 private:
  void enabled() override;
  void onFeature(data::FeatureType) { refresh(); }
  void onClicked();
  void showLockReason();
  bool leadsToCity() const;  // out of a hunt
  COMPONENT(MenuDoor)
};

// A lesson leads through the monsters' screens: none of them closes by a tap beside it.
bool isNeededByLesson();

// What has no place in the lowest row. It pops up above its button. A touch elsewhere closes it, and so does
// whatever takes its place: a boss, a scene, a screen, a finger that points at something else.
class HamburgerUI : public Component {
 public:
  Ref<SceneObject> m_menuContainer, m_menuButton;
  FIELDS(m_menuContainer, m_menuButton)

  bool IsOpen() const { return m_active; }
  void _Open();  // or closes it again
  void _Close();
  void closeUnlessContains(const SceneObject& target);  // unless that is a part of it
  void SetMenuCTA(bool);                                // its button shines
  CALLS(_Open, _Close)

 private:
  void enabled() override;
  void disabled() override { m_backKey = {}; }
  void onTouched(Ref<SceneObject>);
  void onMenuChanged(const MenuPlace&, const MenuPlace& entered) {
    // A lesson that has said its word leaves it open, and so does what explains one of its rows.
    if (entered.menu != data::MenuType::NONE && entered.menu != data::MenuType::TooltipMenu) _Close();
  }
  bool m_active = false;
  Tween m_moving;
  Token m_backKey;
  COMPONENT(HamburgerUI)
};
}  // namespace PlayerView
