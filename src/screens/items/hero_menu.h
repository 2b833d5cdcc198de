#pragma once
#include "engine/screens/smart_text.h"
#include "ui/menus/menu.h"
#include "ui/openings/items.h"
#include "ui/widgets/tabs.h"

namespace PlayerView {
// A row of a table with two or three columns. Every second row has a darker background.
class HeroStatCell : public Component {
 public:
  Ref<SceneObject> Bg, TwoColumnsRoot, ThreeColumnsRoot;
  FIELDS(Bg, TwoColumnsRoot, ThreeColumnsRoot)
  void show(const std::vector<std::string>& columns, bool striped);  // an empty vector makes an empty row
  COMPONENT(HeroStatCell)
};

// Shows all monsters, the statistics of the chosen one, and the squad's equipment. No button opens this
// screen yet.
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
  int ActiveTabIndex() const override { return TabButtons->indexOfOpenTab(); }

 private:
  void enabled() override;
  void showTabTitle(int) { m_contentMenu->refreshTitle(title()); }
  std::string m_hero;  // id of the monster whose statistics are shown
  COMPONENT(HeroMenu)
};
}  // namespace PlayerView
