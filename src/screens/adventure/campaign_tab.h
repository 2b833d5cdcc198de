#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// Shows the bonus that a prestige pays for won districts or for missions, now and at the next milestone.
class MilestoneRow : public Component {
 public:
  Ref<SmartText> Now, Next, ToGo;
  Ref<Image> Fill;
  FIELDS(Now, Next, ToGo, Fill)

  struct Progress {
    std::string now, next, toGo;
    int done = 0, required = 0;
  };
  void show(const Progress&);
  COMPONENT(MilestoneRow)
};

// The tab that shows the reward for a prestige, and the next milestones that would raise that reward.
class CampaignMenuTab : public Component {
 public:
  Ref<SmartText> m_prestigeLevelText, m_prestigeCurrencyRewardText, m_berserkCandyRewardText;
  Ref<SmartText> m_conditionText;  // why the player cannot start a prestige now; empty if he can
  Ref<MilestoneRow> m_districtMilestoneNormalToggle, m_missionMilestoneNormalToggle;
  Ref<SceneObject> m_maxedMilestonesToggle, m_potions, m_canText, m_notYet;
  Ref<Button> m_prestigeButton;
  Ref<Image> m_prestigePlate;
  FIELDS(m_prestigeLevelText, m_prestigeCurrencyRewardText, m_berserkCandyRewardText, m_conditionText,
         m_potions, m_canText, m_notYet, m_districtMilestoneNormalToggle, m_missionMilestoneNormalToggle,
         m_maxedMilestonesToggle, m_prestigeButton, m_prestigePlate)

  void Refresh();
  void ShowPrestigePrompt();

 private:
  CALLS(ShowPrestigePrompt)
  COMPONENT(CampaignMenuTab)
};
}  // namespace PlayerView
