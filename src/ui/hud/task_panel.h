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
// The column of what waits for the player: chests first, then the rest. It makes room for whatever he should
// look at.
class TaskPanel : public Component {
 public:
  Ref<SceneObject> m_taskPanelVerticalGroup;
  Ref<Image> m_rewardIntroAnimationItem;  // flies to its place
  FIELDS(m_taskPanelVerticalGroup, m_rewardIntroAnimationItem)

  // So many of a kind wait; 0: none. It is seen as soon as nothing in the panel moves.
  void refreshTaskPanelItem(data::TaskPanelItemType, int counter, int64_t endsAt = 0);
  // Nobody offers these yet: the pace knows no such gems, and the last mission brings the prize by itself.
  void RefreshTaskPanelAchievements();
  void refreshTaskPanelMissionsBigPrize();
  [[nodiscard]] Token ForceOn() { return m_isForced.hold(); }  // also while there is no fight
  void ToggleRaysEnabled(bool);                                // behind a boss's chest
  bool IsRewardIntroAnimationActive() const { return m_rewardIntroSequence.running(); }
  bool isOpeningChest() const { return m_opening.running(); }  // its ceremony is about to begin
  int ItemCount() const { return int(m_taskPanelItems.size()); }
  bool holds(data::TaskPanelItemType) const;
  // Where it stands now, to the right and up from its place: what else is at the edge makes room alike.
  Vector2 placeNow() const;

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
  Routine<> claim(data::RewardSourceType, App::ConfigUi::CeremonyEntries words);
  void openTask(data::TaskPanelItemType);
  void claimAchievement();
  void claimHighestFloor();
  void countTasks();
  void apply();
  void arrange();
  void slide();
  bool shouldShow() const;
  void remove(size_t index);
  TaskPanelItem& add(data::TaskPanelItemType);

  std::map<data::TaskPanelItemType, Wanted> m_wanted;
  std::vector<Ref<TaskPanelItem>> m_taskPanelItems;  // as they stand
  std::vector<Subscription> m_clicks;
  double m_nextCount = 0;
  bool m_raysEnabled = true;
  Switch m_isForced;
  Vector2 m_aside;  // where the column stands or goes to
  Tween m_sliding, m_rewardIntroSequence;
  RoutineHandle m_opening;
  COMPONENT(TaskPanel)
};

// Boss chests stand first, missions last, the rewards of a boss hunt before what is offered.
int taskOrder(data::TaskPanelItemType);
}  // namespace PlayerView
