#pragma once
#include "core/root/splash.h"
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "engine/sound/audio_source.h"
#include "engine/system/token.h"

namespace PlayerView {
// Covers the screen while the game changes between the story and a hunt.
class EventModeTransitionEffect : public App::ISplash {
 public:
  Ref<Image> m_spinnerImage;
  Ref<SmartText> m_loadingText;
  Ref<AudioSource> m_drums;
  float m_spinnerFadeInDelayTime = 0.65f, m_spinnerFadeInTime = 0.5f;
  FIELDS(m_spinnerImage, m_loadingText, m_drums, m_spinnerFadeInDelayTime, m_spinnerFadeInTime)
  COMPONENT(EventModeTransitionEffect)

  void begin(App::GameLoadType) override;
  bool coversScreen() const override;
  RoutineHandle AnimateHide() override;

 private:
  Routine<> playOutroAndDestroy();

  Token m_handsOff;
  RoutineHandle m_spinner, m_hiding;
};
}  // namespace PlayerView
