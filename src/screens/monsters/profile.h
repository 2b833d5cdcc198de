#pragma once
#include "player/rewards/reward.h"
#include "screens/monsters/profile_ceremonies.h"
#include "screens/monsters/profile_growth.h"
#include "screens/monsters/profile_panels.h"
#include "ui/menus/menu.h"
#include "ui/openings/monsters.h"

namespace PlayerView {
class MonsterProfile3DHandler;

// The profile of one monster: the monster in 3D, and all that makes it stronger. Arrows lead to the other
// monsters.
class MonsterProfilePanel : public Shows<menus::MonsterProfile> {
 public:
  Ref<MonsterProfileAnimator> m_monsterProfileAnimator;
  Ref<MonsterProfileOverview> m_overviewPanel;
  Ref<MonsterProfileStats> m_statsPanel;
  Ref<MonsterProfileEvoInformation> m_evoPanel;
  Ref<MonsterProfileLvlInformation> m_levelUpPanel;
  Ref<MonsterProfileSkillsInformation> m_skillsPanel;
  Ref<SceneObject> Frame, m_arrowsContainer, m_eventExclusiveBanner;
  FIELDS(m_monsterProfileAnimator, m_overviewPanel, m_statsPanel, m_evoPanel, m_levelUpPanel, m_skillsPanel,
         Frame, m_arrowsContainer, m_eventExclusiveBanner)

  // Options for InitialisePanels(), which fills the panels with a monster's data.
  struct FillingOptions {
    bool levelUp = false;  // true: arrows mark the values that have grown, and the skills are not refreshed
    bool resetAnimator = true, forceResetSortedMonsters = false;
    bool playExtendedSFX = false;  // true: plays the monster's roar
  };
  void InitialisePanels(Ref<GameLogic::MonsterInstanceData>, FillingOptions);
  void InitialisePanels(FillingOptions options) { InitialisePanels(m_shown.monster, options); }
  Ref<GameLogic::MonsterInstanceData> InspectedData() const { return m_shown.monster; }
  MonsterProfile3DHandler& Stage() const;
  bool OngoingAnimation() const { return m_monsterProfileAnimator->HasOngoingAnimation; }

  void onPreShow() override;
  Routine<> onShow() override;
  void onRefresh() override;
  Routine<> onHide() override;
  void onCleanup() override;
  bool onCloseButtonClicked() override { return OngoingAnimation(); }  // true keeps the profile open
  bool onBackButtonClicked() override;

 private:
  using Monster = Ref<GameLogic::MonsterInstanceData>;
  using Rewards = std::vector<GameLogic::Reward>;
  void enabled() override;
  void playLevelUp(Monster);
  void playEnhancement(Monster, const Rewards&);
  void playEvolution(Monster, const Rewards&);
  void onSummoned(Ref<GameLogic::MonsterInstanceData>) {
    InitialisePanels({.forceResetSortedMonsters = true});
  }
  void switchToMonster(Monster);
  Routine<bool> evolveIfPartsForTwoTiers();

  COMPONENT(MonsterProfilePanel)
};
}  // namespace PlayerView
