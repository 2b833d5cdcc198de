#pragma once
#include "player/missions/mission_set.h"
#include "ui/widgets/icon_with_text.h"
#include "ui/widgets/progress_bar.h"
#include "ui/widgets/super_button.h"

namespace GameLogic {
struct GoalProgress;
}

namespace PlayerView {
// Base of MissionCell and MainMissionCell, which show a mission.
class MissionView : public Component {
 public:
  void Initialise(Ref<GameLogic::MissionInstance>);
  void Refresh();  // updates the shown progress, or shows that the reward can be claimed
  void SetUnclaimable() { setState(State::BeingClaimed); }
  Ref<GameLogic::MissionInstance> Instance() const { return m_mission; }

  void _OnCollectReward();  // claims the reward inside the missions' popup; elsewhere, opens that popup

 protected:
  enum class State { InProgress, ReadyToClaim, BeingClaimed, RewardClaimed };
  virtual void show(State) = 0;
  virtual void showProgress(const GameLogic::GoalProgress&) = 0;
  std::string remainingText(const GameLogic::GoalProgress&) const;

 private:
  void setState(State);
  Ref<GameLogic::MissionInstance> m_mission;
  bool m_canRefresh = false;
};

// One of the day's missions. While its reward can be claimed, a button replaces its progress bar.
class MissionCell : public MissionView {
 public:
  Ref<SceneObject> Backing, BackingCompleted, RewardsRoot, CompletedCheckmark;
  Ref<Image> m_icon;
  Ref<SmartText> Description, ProgressBarText;
  Ref<AnimatedProgressBar> ProgressBar;
  Ref<SuperButton> CollectCTAButton;
  FIELDS(Backing, BackingCompleted, RewardsRoot, CompletedCheckmark, m_icon, Description, ProgressBarText,
         ProgressBar, CollectCTAButton)

  void _OnInspectReward();

 private:
  void show(State) override;
  void showProgress(const GameLogic::GoalProgress&) override;
  CALLS(_OnCollectReward, _OnInspectReward)
  COMPONENT(MissionCell)
};

// The main mission: claim the rewards of all other missions. The photo in the cell is the progress bar.
class MainMissionCell : public MissionView {
 public:
  Ref<SceneObject> m_allMissionsCompletePanel, m_rewardsPanel, m_missionCompletedCheck, m_missionSubheading;
  Ref<SuperButton> m_collectButton;
  Ref<SmartText> m_rewardsToGoText;
  Ref<AnimatedProgressBar> m_progressBar;
  FIELDS(m_allMissionsCompletePanel, m_rewardsPanel, m_missionCompletedCheck, m_missionSubheading,
         m_collectButton, m_rewardsToGoText, m_progressBar)

 private:
  void show(State) override;
  void showProgress(const GameLogic::GoalProgress&) override;
  void disabled() override { m_shownShare = -1; }
  // Share of the photo that is in colour, from 0 to 1; -1: not set since the cell was switched on.
  float m_shownShare = -1;
  CALLS(_OnCollectReward)
  COMPONENT(MainMissionCell)
};

// A mission of an event, with its own title. No screen shows any yet.
class EventMissionCell : public Component {
 public:
  Ref<SmartText> Title, Description, ProgressBarText;
  Ref<AnimatedProgressBar> ProgressBar;
  Ref<IconWithText> RewardCell;
  Ref<SceneObject> RewardsRoot;
  FIELDS(Title, Description, ProgressBarText, ProgressBar, RewardCell, RewardsRoot)

  void refresh(const GameLogic::MissionInstance&, const std::string& title);
  COMPONENT(EventMissionCell)
};
}  // namespace PlayerView
