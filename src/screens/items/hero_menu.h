#pragma once
#include "engine/screens/text.h"
#include "ui/menus/menu.h"
#include "ui/openings/items.h"
#include "ui/widgets/tabs.h"

namespace PlayerView {
// A line of figures, in two or three columns. Every second one is striped.
class HeroStatCell : public Component {
 public:
  Ref<SceneObject> Bg, TwoColumnsRoot, ThreeColumnsRoot;
  FIELDS(Bg, TwoColumnsRoot, ThreeColumnsRoot)
  void show(const std::vector<std::string>& columns, bool striped);  // none: an empty line
  COMPONENT(HeroStatCell)
};

// Who can be sent, what he wears and how he does; and the options behind another tab.
class HeroMenu : public Shows<menus::Hero> {
 public:
  static constexpr int OPTIONS_TAB_INDEX = 1;
  Ref<Tabs> TabButtons;
  Ref<SceneObject> Heroes, Slots, Stats;
  FIELDS(TabButtons, Heroes, Slots, Stats)

  std::string title() const override;
  void onPreShow() override;
  void onRefresh() override;
  void onCleanup() override;
  int ActiveTabIndex() const override { return TabButtons->openTab(); }

 private:
  void enabled() override;
  void onTabChosen(int) { m_contentMenu->refreshTitle(title()); }
  std::string m_hero;  // whose figures are shown
  COMPONENT(HeroMenu)
};
}  // namespace PlayerView
