#pragma once
#include "ui/ceremonies/ceremony_reveal.h"
#include "ui/openings/ceremonies.h"

namespace PlayerView {
// Shows a chest that the player opens. Also has a wheel, a moving row of prizes that the player can stop, but
// only developers see the wheel yet.
class RewardWheelCeremonyMenu : public Shows<menus::RewardWheel, CeremonyReveal> {
 public:
  static constexpr float speed = 1100;  // design pixels per second (a phone is 1242 wide)
  Ref<SceneObject> ItemRoot;            // the chest
  Ref<SceneObject> TapToOpenText, RewardWheelRoot, RewardWheelStopButton;
  // The parent of the wheel's cells. A cell that leaves it on the left comes back on the right.
  Ref<SceneObject> RewardWheelCellRoot;
  FIELDS(BackgroundOverlay, Banderoll, TitleText, Ray1, Ray2, ItemRoot, TapToOpenText, RewardWheelRoot,
         RewardWheelStopButton, RewardWheelCellRoot)

  Routine<> onShow() override;
  void onCleanup() override;
  bool AllowsClosingViaBackButton() const override { return false; }
  void onChestOpenButtonClicked();
  void onRewardWheelStopButtonClicked();
  // Shows the wheel in place of the chest, and lets it run. Its prizes are not paid.
  void spin() { start(m_spinning, rewardWheelSpinRoutine()); }
  float velocity() const { return m_velocity; }

 private:
  std::vector<Ref<SceneObject>> parts() const override {
    return {
        Banderoll, TitleText, Ray1, Ray2, ItemRoot, TapToOpenText, RewardWheelRoot, RewardWheelStopButton};
  }
  Routine<> tapToOpenTimerRoutine();
  Routine<> rewardWheelSpinRoutine();
  Routine<> finalizationRoutine(bool grantsReward);
  void chooseCell();
  void moveCells(float distance);

  bool m_isOpen = false;
  float m_velocity = 0, m_deceleration = 0, m_pitch = 0;
  RoutineHandle m_hint, m_spinning, m_finalizing;
  CALLS(onChestOpenButtonClicked, onRewardWheelStopButtonClicked)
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
