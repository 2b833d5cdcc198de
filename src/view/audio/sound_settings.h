#pragma once
#include "engine/scene/component.h"
#include "engine/sound/mixer.h"

namespace PlayerView {
// Saves the sound and music settings on this device, and applies them when the game has loaded the player.
class SoundSettings : public Component {
 public:
  // Converts the position of a volume slider, 0 to 1, to decibels.
  static float decibelsAt(float slider);

  static float musicSlider();  // stored position of the slider for music, 0 to 1
  static float soundEffectsSlider();
  void setMusicVolume(float slider);
  void setSoundEffectsVolume(float slider);
  void switchMusic(bool on);
  void switchSoundEffects(bool on);

 private:
  void enabled() override;
  Routine<> applySavedSettings();  // waits for the player's profile, then applies the stored settings
};
}  // namespace PlayerView
