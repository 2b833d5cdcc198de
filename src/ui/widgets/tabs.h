#pragma once
#include "ui/widgets/feature_lock.h"

namespace PlayerView {
// A row of tabs, one of which is open: `:Tabs` on a row of UI/ContentTab or UI/SheetTab.
//   Tabs  size=1090,150  :Row gap=14  :Tabs pages=../Settings,../Letters
class Tabs : public Component {
 public:
  std::vector<Ref<SceneObject>> pages;  // what lies behind each, if it need only be shown
  int sample = 0;                       // the open one in the gallery
  FIELDS(pages, sample)

  Event<int> chosen;  // a finger would like to see another one, which is open now
  void open(int index);
  int openTab() const { return m_open; }  // -1: none yet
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
