#pragma once
#include "screens/adventure/boosts.h"
#include "screens/adventure/campaign_tab.h"
#include "screens/sliding_panel.h"
#include "ui/openings/story.h"

namespace PlayerView {
// The campaign's panel, with the prestige and boosts. In place of them, it can show a button to leave the
// current hunt, or a preview of the next hunt.
class SlidingStoryPanel : public Shows<menus::Story, ISlidingPanel> {
 public:
  static constexpr int MAIN_TAB_ADVENTURE_INDEX = 0, MAIN_TAB_BOOST_STORE_INDEX = 1,
                       MAIN_TAB_BOOST_OVERVIEW_INDEX = 2;
  Ref<CampaignMenuTab> m_prestigeTab;
  Ref<PrestigeBoostStoreTab> m_boostStoreTab;
  Ref<PrestigeBoostOverviewTab> m_boostOverviewTab;
  Ref<SceneObject> m_noCurrentEventPanel, m_bossHuntLeavePanel, Tabs, Tokens;
  Ref<SmartText> m_prestigeCurrencyText;
  FIELDS(m_prestigeTab, m_boostStoreTab, m_boostOverviewTab, m_noCurrentEventPanel, m_bossHuntLeavePanel,
         Tokens, m_prestigeCurrencyText, Tabs, TabRow, Title, Awning)

  void onPreShow() override;
  void onRefresh() override;
  std::string title() const override;
  void setActiveTabIndex(int) override;
  void _ReturnToOnslaught();  // leaves the hunt for the story

 private:
  void enabled() override;
  int urgentTabOr(int wantedTab) const;
  void showActiveTab();  // shows the page of the open tab; no page if the panel is about hunts
  void InitialiseBossHuntContent();

  bool m_isAboutHunts = false;
  CALLS(_ReturnToOnslaught)
  COMPONENT(SlidingStoryPanel)
};
}  // namespace PlayerView
