#pragma once
#include "engine/screens/gestures.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// A panel with tabs below the fight, which goes on. It turns its pages like a book, and a tap on the street
// closes it.
class SlidingPanel : public MenuContent {
 public:
  Ref<SceneObject> TabRow;

  void onPreShow(const std::any& parameter) override;
  void onCleanup() override;
  int ActiveTabIndex() const { return m_activeTabIdx; }
  void onTabButtonClicked(int index);
  virtual void setActiveTabIndex(int index) = 0;

 protected:
  void enabled() override;
  void openTab(int index, data::MenuContentType);  // marks it, and tells everybody

  int m_activeTabIdx = 0;

 private:
  void onTapped(const Gesture&);
};
}  // namespace PlayerView
