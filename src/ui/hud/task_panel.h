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
// The column of icons for what waits for the player, such as chests and gifts.
class TaskPanel : public Component {
 public:
  Ref<SceneObject> m_taskPanelVerticalGroup;
  Ref<Image> m_rewardIntroAnimationItem;  // the chest of a defeated boss, which flies to the panel
  FIELDS(m_taskPanelVerticalGroup, m_rewardIntroAnimationItem)

  // Sets how many tasks of this type wait for the player.
  void refreshTaskPanelItem(data::TaskPanelItemType, int counter, int64_t endsAt = 0);
  // Adds a task if an achievement can be claimed. Nothing in the game calls it yet.
  void RefreshTaskPanelAchievements();
  // Adds a task for the prize for completing all missions. Nothing calls it yet.
  void refreshTaskPanelMissionsBigPrize();
  // Shows the panel while the token lives, also in a boss fight.
  [[nodiscard]] Token ForceOn() { return m_isForced.hold(); }
  void ToggleRaysEnabled(bool);  // shows or hides the rays behind the icon of a treasure chest
  bool IsRewardIntroAnimationActive() const { return m_rewardIntroSequence.running(); }
  // Whether the player has tapped a reward that is not shown yet.
  bool isOpeningChest() const { return m_opening.running(); }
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
  void openTask(data::TaskPanelItemType);
  void claimAchievement();
  void claimHighestFloorReward();
  void refreshTaskCounts();
  void updateItems();
  void sortItems();
  void slideIfMoved();
  bool shouldShow() const;
  void remove(size_t index);
  TaskPanelItem& add(data::TaskPanelItemType);

  std::map<data::TaskPanelItemType, Wanted> m_wanted;
  std::vector<Ref<TaskPanelItem>> m_taskPanelItems;  // the icons, in the order in which they are shown
  std::vector<Subscription> m_clicks;
  double m_nextCount = 0;
  bool m_raysEnabled = true;
  Switch m_isForced;
  Vector2 m_aside;  // where the column has to be, as an offset from its usual place
  Tween m_sliding, m_rewardIntroSequence;
  RoutineHandle m_opening;
  COMPONENT(TaskPanel)
};

// Returns a number by which the tasks in the panel are sorted, the lowest first.
int taskOrder(data::TaskPanelItemType);
}  // namespace PlayerView
