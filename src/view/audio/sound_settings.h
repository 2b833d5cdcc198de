#pragma once
#include "engine/scene/component.h"
#include "engine/sound/mixer.h"

namespace PlayerView {
// The player's switches and volumes. They are kept by this device and count before what the profile says.
class SoundSettings : public Component {
 public:
  // From the position of a slider, 0 to 1, to decibels.
  static float levelAt(float slider);

  static float musicSlider();  // where the player left them
  static float soundSlider();
  void setMusicVolume(float slider);
  void setSoundVolume(float slider);
  void switchMusic(bool on);
  void switchSound(bool on);

 private:
  void enabled() override;
  Routine<> apply();  // as soon as there is a profile
};
}  // namespace PlayerView
