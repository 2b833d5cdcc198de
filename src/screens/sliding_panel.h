#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/gestures.h"
#include "ui/menus/menu.h"
#include "ui/widgets/tabs.h"

namespace data {
enum class MenuContentType : int;
}

namespace PlayerView {
bool isTapOutside(const MenuContent& topmost, const Gesture& tap);  // on the street: that closes a panel

// A panel with tabs below the fight, which goes on. It turns its pages like a book. A tap on the street
// closes it, and so does a finger that pulls it down by its title.
class SlidingPanel : public MenuContent {
 public:
  Ref<Tabs> TabRow;  // none: it has one page
  Ref<SceneObject> Title, Awning;

  void onPreShow() override;
  Routine<> onHide() override;
  int ActiveTabIndex() const override { return m_activeTabIdx; }
  virtual void setActiveTabIndex(int /*index*/) {}

 protected:
  void enabled() override;
  void disabled() override { m_isPulled = false; }
  void update() override;

  void openTab(int index, data::MenuContentType);  // marks it, and tells everybody

  int m_activeTabIdx = -1;  // none was open yet

 private:
  void onTabChosen(int index);
  bool isHandle(const SceneObject*) const;  // by which the finger pulls it
  void onTapped(const Gesture&);
  void onPanned(const Gesture&);
  void letGo();

  bool m_isPulled = false;
  float m_pull = 0;  // how far the finger went last: up, or less than 0
  Tween m_way;       // back to its place
};
}  // namespace PlayerView
