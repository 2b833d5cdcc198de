#pragma once
#include "screens/options/settings_page.h"
#include "ui/menus/menu.h"
#include "ui/openings/options.h"
#include "ui/widgets/progress_bar.h"
#include "ui/widgets/tabs.h"

namespace PlayerView {
// Shows the player's rank and the road through the cities. A hunt or frenzy takes the place of the road.
class PlayerDetails : public Component {
 public:
  Ref<AnimatedProgressBar> m_levelProgressBar;
  Ref<SmartText> m_renownLevelValueText, m_renownLevelLabel, m_currentDistrictText, m_bestDistrictText,
      m_noEventText, m_berserkActiveText;
  Ref<SceneObject> m_roadView, m_eventView, m_berserkActiveContainer;
  Ref<Image> m_eventIcon, m_berserkActiveSlider;
  FIELDS(m_levelProgressBar, m_renownLevelValueText, m_renownLevelLabel, m_currentDistrictText,
         m_bestDistrictText, m_noEventText, m_berserkActiveText, m_roadView, m_eventView,
         m_berserkActiveContainer, m_eventIcon, m_berserkActiveSlider)

 private:
  void created() override;
  void enabled() override;
  void update() override { showRoadHuntOrFrenzy(); }
  void showRoadHuntOrFrenzy();
  COMPONENT(PlayerDetails)
};

// The options, in four tabs: settings, player, help and letters.
class OptionsContent : public Shows<menus::Options> {
 public:
  Ref<Tabs> m_tabList;
  Ref<SettingsPage> m_sectionSettingsPanel;
  FIELDS(m_tabList, m_sectionSettingsPanel)

  void _SetActiveTabIndex(int index);
  int ActiveTabIndex() const override { return m_activeTabIndex; }
  std::string title() const override;
  void onPreShow() override;
  void onRefresh() override;

 private:
  void enabled() override;
  void showTitle();
  int m_activeTabIndex = -1;  // -1: no tab has been opened yet
  COMPONENT(OptionsContent)
};
}  // namespace PlayerView
