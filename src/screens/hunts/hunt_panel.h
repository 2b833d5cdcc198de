#pragma once
#include "screens/hunts/hunt_tabs.h"
#include "screens/sliding_panel.h"
#include "ui/openings/hunts.h"

namespace PlayerView {
// The panel about the hunt that the player has joined: rules, milestones, buffs and the table of the best
// players.
class SlidingBossHuntPanel : public Shows<menus::BossHunt, ISlidingPanel> {
 public:
  static constexpr int MAIN_TAB_RULES_INDEX = 0, MAIN_TAB_MILESTONES_INDEX = 1, MAIN_TAB_BUFFS_INDEX = 2,
                       MAIN_TAB_LEADER_BOARD_INDEX = 3;
  Ref<RulesMenuTab> m_rulesTab;
  Ref<MilestonesMenuTab> m_milestonesTab;
  Ref<BuffsMenuTab> m_buffsTab;
  Ref<LeaderBoardMenuTab> m_leaderBoardTab;
  Ref<SmartText> Points;
  FIELDS(m_rulesTab, m_milestonesTab, m_buffsTab, m_leaderBoardTab, Points, TabRow, Title, Awning)

  void onPreShow() override;
  void onRefresh() override;
  std::string title() const override;
  void setActiveTabIndex(int) override;

 private:
  void enabled() override;
  void refreshOpenTab();
  COMPONENT(SlidingBossHuntPanel)
};
}  // namespace PlayerView
