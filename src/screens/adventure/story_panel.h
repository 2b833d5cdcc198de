#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"
#include "logic/events/player_events.h"
#include "ui/menus/menu.h"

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
  void OnBuy();

 private:
  std::string m_buff;
  int m_level = 0;
  CALLS(OnBuy)
  COMPONENT(PrestigeBoostCell)
};

// How the campaign goes: what beginning anew would bring now, and what tokens buy.
class SlidingStoryPanel : public MenuContent {
 public:
  Ref<SceneObject> m_prestigeTab, m_boostStoreTab, VerticalGroup, TabRow;
  Ref<ScrollRect> m_scrollRect;
  Ref<Text> m_prestigeCurrencyRewardText, m_berserkCandyRewardText, m_tokens;
  Ref<MilestoneRow> m_districtMilestoneNormalToggle, m_missionMilestoneNormalToggle;
  Ref<Button> m_prestigeButton;
  Ref<Image> m_prestigePlate;
  FIELDS(m_prestigeTab, m_boostStoreTab, VerticalGroup, TabRow, m_scrollRect, m_prestigeCurrencyRewardText,
         m_berserkCandyRewardText, m_tokens, m_districtMilestoneNormalToggle, m_missionMilestoneNormalToggle,
         m_prestigeButton, m_prestigePlate)

  void onPreShow(const std::any& parameter) override;
  void onRefresh() override { refresh(); }
  std::string title() const override;
  void setActiveTabIndex(int);
  void ShowPrestigePrompt();

 private:
  void enabled() override;
  void onGained(const GameLogic::ResourceGain&) { refresh(); }
  void onBought(const std::string&, int) { refresh(); }
  void refresh();
  void RefreshPrestigePanel();
  void refreshBoosts();
  Routine<> askForPrestige();

  int m_activeTabIdx = 0;
  std::vector<Ref<PrestigeBoostCell>> m_cells;
  RoutineHandle m_asking;
  CALLS(setActiveTabIndex, ShowPrestigePrompt)
  COMPONENT(SlidingStoryPanel)
};
}  // namespace PlayerView
