#pragma once
#include "logic/rewards/reward.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"

namespace PlayerView {
// Prizes pass by until the player stops them. The wheel gives nothing itself: whoever has opened it hears
// where it stands.
class RewardWheelCeremonyMenu : public Shows<menus::RewardWheel> {
 public:
  static constexpr float speed = 1100;  // units a second
  Ref<SceneObject>
      RewardWheelCellRoot;  // holds the cells; what leaves it on the left comes back on the right
  Ref<SceneObject> RewardWheelStopButton;
  FIELDS(RewardWheelCellRoot, RewardWheelStopButton)

  void onPreShow() override;
  bool AllowsClosingViaBackButton() const override { return false; }
  void onRewardWheelStopButtonClicked();
  float velocity() const { return m_velocity; }

 private:
  void update() override;
  void place();
  float positionOf(size_t cell) const;  // from the middle

  float m_way = 0, m_velocity = 0, m_deceleration = 0, m_pitch = 0;
  size_t m_chosen = 0;
  double m_closes = 0;
  CALLS(onRewardWheelStopButtonClicked)
  COMPONENT(RewardWheelCeremonyMenu)
};

// Five cells of which the next one comes forward every few seconds.
class RewardCarousel : public Component {
 public:
  static constexpr float REVOLVE_ANIMATION_DURATION = 0.75f, PAUSE_BETWEEN_SHIFTS_SECONDS = 2,
                         DIMMED_ALPHA = 0.4f;
  FIELDS()

 private:
  void enabled() override { start(m_revolving, revolve()); }
  Routine<> revolve();
  RoutineHandle m_revolving;
  COMPONENT(RewardCarousel)
};
}  // namespace PlayerView
