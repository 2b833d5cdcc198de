#pragma once
#include "ui/widgets/feature_lock.h"

namespace PlayerView {
// A row of tabs, one of which is open. Each child of the row needs a GenericTabButton, as UI/ContentTab has.
class Tabs : public Component {
 public:
  // The page that each tab shows. Empty if other code shows the pages.
  std::vector<Ref<SceneObject>> pages;
  int sample = 0;  // index of the open tab when the option `--show` displays only this screen
  FIELDS(pages, sample)

  Event<int> chosen;  // raised with the index of the tab that the player has opened
  void open(int index);
  int indexOfOpenTab() const { return m_open; }  // -1: no tab was opened yet
  Ref<GenericTabButton> tab(size_t index) const;

 private:
  void created() override;
  void enabled() override;
  void disabled() override { m_clicks.clear(); }
  int m_open = -1;
  RoutineHandle m_turns;
  std::vector<Subscription> m_clicks;
  COMPONENT(Tabs)
};
}  // namespace PlayerView
