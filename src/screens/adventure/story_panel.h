#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"
#include "logic/events/player_events.h"
#include "screens/sliding_panel.h"

namespace PlayerView {
// One of the two things that raise what a prestige pays: how far it is, and how far the next step.
class MilestoneRow : public Component {
 public:
  Ref<Text> Now, Next, ToGo;
  Ref<Image> Fill;
  FIELDS(Now, Next, ToGo, Fill)

  void show(const std::string& now, const std::string& next, const std::string& toGo, float share);
  COMPONENT(MilestoneRow)
};

// A boost that stays for ever, for tokens.
class PrestigeBoostCell : public Component {
 public:
  Ref<Text> m_name, m_value, m_price;
  Ref<Image> m_icon, m_cellButton;
  FIELDS(m_name, m_value, m_price, m_icon, m_cellButton)

  void Initialise(const std::string& buffId, int level);
  void showOwned(const std::string& buffId);  // what all its levels are worth
  void OnBuy();

 private:
  void show(const std::string& buffId, float value);
  std::string m_buff;
  int m_level = 0;
  CALLS(OnBuy)
  COMPONENT(PrestigeBoostCell)
};

// How the campaign goes: what beginning anew would bring now, what tokens buy, and what they have bought. In a
// boss hunt it leads back to the city.
class SlidingStoryPanel : public SlidingPanel {
 public:
  static constexpr int MAIN_TAB_ADVENTURE_INDEX = 0, MAIN_TAB_BOOST_STORE_INDEX = 1,
                       MAIN_TAB_BOOST_OVERVIEW_INDEX = 2;
  Ref<SceneObject> m_prestigeTab, m_boostStoreTab, VerticalGroup, m_bossHuntLeavePanel;
  Ref<ScrollRect> m_scrollRect;
  Ref<Text> m_prestigeCurrencyRewardText, m_berserkCandyRewardText, m_tokens, m_noBoosts;
  Ref<MilestoneRow> m_districtMilestoneNormalToggle, m_missionMilestoneNormalToggle;
  Ref<Button> m_prestigeButton;
  Ref<Image> m_prestigePlate;
  FIELDS(m_prestigeTab, m_boostStoreTab, VerticalGroup, m_bossHuntLeavePanel, TabRow, m_scrollRect,
         m_prestigeCurrencyRewardText, m_berserkCandyRewardText, m_tokens, m_noBoosts, m_districtMilestoneNormalToggle, m_missionMilestoneNormalToggle,
         m_prestigeButton, m_prestigePlate)

  void onPreShow(const std::any& parameter) override;
  void onRefresh() override { refresh(); }
  std::string title() const override;
  void setActiveTabIndex(int) override;
  void _ReturnToOnslaught();
  void ShowPrestigePrompt();

 private:
  void enabled() override;
  void onGained(const GameLogic::ResourceGain&) { refresh(); }
  void onBought(const std::string&, int) { refresh(); }
  void refresh();
  void RefreshPrestigePanel();
  void refreshBoosts();
  void showOwnedBoosts();
  PrestigeBoostCell& cell(size_t index);
  Routine<> askForPrestige();

  std::vector<Ref<PrestigeBoostCell>> m_cells;
  RoutineHandle m_asking;
  CALLS(onTabButtonClicked, ShowPrestigePrompt, _ReturnToOnslaught)
  COMPONENT(SlidingStoryPanel)
};
}  // namespace PlayerView
