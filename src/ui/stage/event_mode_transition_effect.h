#pragma once
#include "core/root/splash.h"
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "engine/system/token.h"

namespace PlayerView {
// Covers the screen while the game goes to a boss hunt, or back to the city. Its hourglass comes only when
// that takes a while.
class EventModeTransitionEffect : public App::ISplash {
 public:
  Ref<Image> m_spinnerImage;
  Ref<Text> m_loadingText;
  float m_spinnerFadeInDelayTime = 0.65f, m_spinnerFadeInTime = 0.5f;  // seconds
  FIELDS(m_spinnerImage, m_loadingText, m_spinnerFadeInDelayTime, m_spinnerFadeInTime)
  COMPONENT(EventModeTransitionEffect)

  void begin(App::GameLoadType) override;
  bool covers() const override;
  RoutineHandle AnimateHide() override;

 private:
  Routine<> leave();

  Token m_handsOff;
  RoutineHandle m_spinner, m_hiding;
};
}  // namespace PlayerView
