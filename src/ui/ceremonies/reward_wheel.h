#pragma once
#include "player/rewards/reward.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"

namespace PlayerView {
// Lets the player stop a moving row of prizes. The menu stores the index of his prize in `stoppedAt`, but
// does not pay it. Only developers can open this menu yet.
class RewardWheelCeremonyMenu : public Shows<menus::RewardWheel> {
 public:
  static constexpr float speed = 1100;  // design pixels per second (a phone is 1242 wide)
  // The parent of the cells. A cell that leaves it on the left comes back on the right.
  Ref<SceneObject> RewardWheelCellRoot;
  Ref<SceneObject> RewardWheelStopButton;
  FIELDS(RewardWheelCellRoot, RewardWheelStopButton)

  void onPreShow() override;
  bool AllowsClosingViaBackButton() const override { return false; }
  void onRewardWheelStopButtonClicked();
  float velocity() const { return m_velocity; }

 private:
  void update() override;
  void chooseCell();
  void moveCells(float distance);
  void showPrizeInMiddle();

  float m_velocity = 0, m_deceleration = 0, m_pitch = 0;
  Ref<SceneObject> m_chosen;  // the cell that will stop in the middle; none until the player stops the wheel
  double m_closes = 0;
  CALLS(onRewardWheelStopButtonClicked)
  COMPONENT(RewardWheelCeremonyMenu)
};

// Enlarges its child objects in turn, each for a few seconds.
class RewardCarousel : public Component {
 public:
  static constexpr float REVOLVE_ANIMATION_DURATION = 0.75f, PAUSE_BETWEEN_SHIFTS_SECONDS = 2,
                         DIMMED_ALPHA = 0.4f;
  FIELDS()

 private:
  void enabled() override { start(m_revolving, enlargeCellsInTurnForever()); }
  Routine<> enlargeCellsInTurnForever();
  RoutineHandle m_revolving;
  COMPONENT(RewardCarousel)
};
}  // namespace PlayerView
