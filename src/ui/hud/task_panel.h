#pragma once
#include <map>
#include <vector>

#include "engine/system/token.h"
#include "ui/hud/task_items.h"

namespace data {
enum class RewardSourceType : int;
enum class TaskPanelItemType : int;
}  // namespace data

namespace App::ConfigUi {
enum class CeremonyEntries;
}

namespace GameLogic {
enum class GameplayState : int;
}

namespace PlayerView {
// The column of icons for what waits for the player during a fight, such as chests, gifts and missions.
class TaskPanel : public Component {
 public:
  Ref<SceneObject> m_taskPanelVerticalGroup;
  // The treasure chest of a defeated boss, which flies from the middle of the screen to the panel.
  Ref<Image> m_rewardIntroAnimationItem;
  FIELDS(m_taskPanelVerticalGroup, m_rewardIntroAnimationItem)

  // Sets how many tasks of this type the panel shows. `endsAt`: server time when their countdown ends; 0: no
  // countdown.
  void refreshTaskPanelItem(data::TaskPanelItemType, int counter, int64_t endsAt = 0);
  // Adds a task when the player can claim an achievement. Nothing in the game calls this yet, so he cannot
  // claim any.
  void RefreshTaskPanelAchievements();
  // Adds a task for the missions' big prize, unless the player can claim a mission's reward now. Nothing in
  // the game calls this yet.
  void refreshTaskPanelMissionsBigPrize();
  // Shows the panel while the token lives, also when it would be hidden, such as in a boss fight.
  [[nodiscard]] Token ForceOn() { return m_isForced.hold(); }
  void ToggleRaysEnabled(bool areShown);  // shows or hides the rays behind the icon of a treasure chest
  // Whether a defeated boss's treasure chest is flying to the panel.
  bool IsRewardIntroAnimationActive() const { return m_rewardIntroSequence.running(); }
  // Whether the player has tapped a chest or hunt reward, and has not closed its ceremony yet.
  bool isClaimingReward() const { return m_opening.running(); }
  int ItemCount() const { return int(m_taskPanelItems.size()); }
  bool holds(data::TaskPanelItemType) const;
  // Returns how far the panel has to be from its usual place, to the right and up.
  Vector2 wantedOffset() const;

  Event<data::TaskPanelItemType> OnItemClicked;

 private:
  struct Wanted {
    int counter = 0;
    int64_t endsAt = 0;
  };
  void enabled() override;
  void update() override;
  void onNewBossChest();
  void onTapped(data::TaskPanelItemType);
  Routine<> claimAndShowRewards(data::RewardSourceType, App::ConfigUi::CeremonyEntries words);
  void openOrClaimTask(data::TaskPanelItemType);
  void claimAchievement();
  void claimHighestFloorReward();
  void countWaitingTasks();
  void refreshTaskPanelMissionCompleted();
  void RefreshMilestoneReward();
  void autoRefresh(double& next, void (TaskPanel::*refresh)());
  void updateItems();
  void arrangeItems();
  void slideIfMoved();
  bool shouldShow() const;
  void remove(size_t index);
  TaskPanelItem& add(data::TaskPanelItemType);

  std::map<data::TaskPanelItemType, Wanted> m_wanted;
  std::vector<Ref<TaskPanelItem>> m_taskPanelItems;  // the icons, in the order in which they are shown
  std::vector<Subscription> m_clicks;
  // When the panel next counts chests and gifts, missions, and milestones of a hunt, in unscaled time.
  double m_nextCount = 0, m_nextMissionCount = 0, m_nextMilestoneCount = 0;
  bool m_raysEnabled = true;
  Switch m_isForced;
  // The offset to which the icons have slid, or are sliding now. {0, 0} is their usual place.
  Vector2 m_aside;
  Tween m_sliding, m_rewardIntroSequence;
  RoutineHandle m_opening;
  COMPONENT(TaskPanel)
};

// Returns a number by which the tasks in the panel are sorted, the lowest first.
int taskOrder(data::TaskPanelItemType);
}  // namespace PlayerView
