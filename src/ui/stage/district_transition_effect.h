#pragma once
#include "engine/screens/image.h"

namespace PlayerView {
// Covers the screen while another city is built behind it. Its hourglass comes only when that takes a while.
class DistrictTransitionEffect : public Component {
 public:
  Ref<Image> m_spinnerImage;
  float m_spinnerFadeInDelayTime = 0.65f, m_spinnerFadeInTime = 0.5f;  // seconds

  Routine<> ShowAndWait(bool isBossTransition);  // until nothing is to be seen behind it
  void Hide();
  bool IsHidden() const { return !object().isSwitchedOn(); }

  FIELDS(m_spinnerImage, m_spinnerFadeInDelayTime, m_spinnerFadeInTime)
  COMPONENT(DistrictTransitionEffect)

 private:
  void created() override;
  Routine<> leave();

  RoutineHandle m_spinner, m_leaving;
};

// The same in flames, while the squad rages and a boss arrives.
class BerserkDistrictTransitionEffect : public DistrictTransitionEffect {
 public:
  FIELDS_OF(DistrictTransitionEffect)
  COMPONENT(BerserkDistrictTransitionEffect)
};

// The hourglass of all who cover the screen, faded in after so many seconds.
Routine<> showSpinner(Ref<SceneObject> spinner, double delay, double fadeIn);
}  // namespace PlayerView
