#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/gestures.h"
#include "ui/menus/menu.h"
#include "ui/widgets/tabs.h"

namespace data {
enum class MenuContentType : int;
}

namespace PlayerView {
// Whether a tap hit the fight, and no button or panel, while `menu` was the topmost menu. If so, callers
// close `menu`.
bool isTapOnFightBehind(const MenuContent& menu, const Gesture& tap);

// A panel in the lower part of the screen. The player can pull the panel down to close it.
class ISlidingPanel : public MenuContent {
 public:
  Ref<Tabs> TabRow;  // null if the panel has a single page
  Ref<SceneObject> Title, Awning;

  void onPreShow() override;
  Routine<> onHide() override;
  int ActiveTabIndex() const override { return m_activeTabIdx; }
  virtual void setActiveTabIndex(int /*index*/) {}

 protected:
  void enabled() override;
  void disabled() override { m_isPulled = false; }
  void update() override;

  void onTabChosen(int index);
  void markTabOpen(int index, data::MenuContentType panel);  // also raises `MenuContentTabOpened`

  int m_activeTabIdx = -1;  // -1: no tab is open

 private:
  // Whether the player can pull the panel down by this object: by the title or by the panel's upper edge.
  bool isHandle(const SceneObject*) const;
  void closeIfTappedOutside(const Gesture&);
  void onPanned(const Gesture&);
  void finishPull();

  bool m_isPulled = false;
  float m_pull = 0;  // the finger's last vertical movement, in pixels; below 0 is down
  Tween m_way;       // moves the panel back up after a pull that does not close it
};
}  // namespace PlayerView
