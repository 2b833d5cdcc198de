#pragma once
#include "engine/screens/image.h"

namespace PlayerView {
// The curtain: covers the whole screen, for example while another city loads.
class DistrictTransitionEffect : public Component {
 public:
  Ref<Image> m_spinnerImage;
  // Seconds until the hourglass begins to appear, and seconds that it takes to fade in.
  float m_spinnerFadeInDelayTime = 0.65f, m_spinnerFadeInTime = 0.5f;

  // Covers the whole screen, then returns. Pass true if the district stays the same, for example when a boss
  // comes.
  Routine<> ShowAndWait(bool isBossTransition);
  void Hide();
  bool IsHidden() const { return !object().isSwitchedOn(); }

  FIELDS(m_spinnerImage, m_spinnerFadeInDelayTime, m_spinnerFadeInTime)
  COMPONENT(DistrictTransitionEffect)

 private:
  void created() override;
  Routine<> playOutro();

  RoutineHandle m_spinner, m_leaving;
};

// Covers the screen with two jaws when a boss arrives during a frenzy.
class BerserkDistrictTransitionEffect : public DistrictTransitionEffect {
 public:
  FIELDS_OF(DistrictTransitionEffect)
  COMPONENT(BerserkDistrictTransitionEffect)
};

// Fades in the hourglass of a screen that covers the game, after `delay` seconds.
Routine<> showSpinner(Ref<SceneObject> spinner, double delay, double fadeIn);
}  // namespace PlayerView
