#include "view/audio/sound_settings.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene.h"
#include "engine/sound/sound_player.h"
#include "engine/system/preferences.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
namespace {
constexpr const char *MUSIC_ENABLED_KEY = "MusicEnabled", *MUSIC_VOLUME_KEY = "MusicVolume",
                     *MUSIC_VOLUME_SLIDER_KEY = "MusicVolumeSlider", *SFX_ENABLED_KEY = "SFXEnabled",
                     *SFX_VOLUME_KEY = "SFXVolume", *SFX_VOLUME_SLIDER_KEY = "SFXVolumeSlider";

void setSoundEffectsLevel(Mixer& mixer, float decibels) {
  mixer.setLevel(MixerGroup::SFXGameplay, decibels);
  mixer.setLevel(MixerGroup::SFXUI, decibels);
}
}  // namespace

float SoundSettings::decibelsAt(float slider) {
  return slider > 0 ? std::max(Mixer::silence, 20 * std::log10(slider)) : Mixer::silence;
}

float SoundSettings::musicSlider() { return preferences().get(MUSIC_VOLUME_SLIDER_KEY, 1.f); }
float SoundSettings::soundEffectsSlider() { return preferences().get(SFX_VOLUME_SLIDER_KEY, 1.f); }

void SoundSettings::setMusicVolume(float slider) {
  preferences().set(MUSIC_VOLUME_KEY, decibelsAt(slider));
  preferences().set(MUSIC_VOLUME_SLIDER_KEY, slider);
  soundPlayerOf(scene()).mixer.setLevel(MixerGroup::MusicMaster, decibelsAt(slider));
}

void SoundSettings::setSoundEffectsVolume(float slider) {
  preferences().set(SFX_VOLUME_KEY, decibelsAt(slider));
  preferences().set(SFX_VOLUME_SLIDER_KEY, slider);
  setSoundEffectsLevel(soundPlayerOf(scene()).mixer, decibelsAt(slider));
}

void SoundSettings::switchMusic(bool on) {
  GameLogic::player().settings.MusicEnabled = on;
  preferences().set(MUSIC_ENABLED_KEY, int(on));
}

void SoundSettings::switchSoundEffects(bool on) {
  GameLogic::player().settings.SoundEnabled = on;
  preferences().set(SFX_ENABLED_KEY, int(on));
  if (!on && Binder::AudioSystem) Binder::AudioSystem->StopAllAmbient();
}

void SoundSettings::enabled() { start(applySavedSettings()); }

Routine<> SoundSettings::applySavedSettings() {
  co_await until([] { return bool(GameLogic::Binder::GameState.Player); });
  const Preferences& kept = preferences();
  auto& switches = GameLogic::player().settings;
  Mixer& mixer = soundPlayerOf(scene()).mixer;
  if (kept.has(MUSIC_ENABLED_KEY)) switches.MusicEnabled = kept.get(MUSIC_ENABLED_KEY, 1) != 0;
  if (kept.has(MUSIC_VOLUME_KEY)) mixer.setLevel(MixerGroup::MusicMaster, kept.get(MUSIC_VOLUME_KEY, 0.f));
  if (kept.has(SFX_ENABLED_KEY)) switches.SoundEnabled = kept.get(SFX_ENABLED_KEY, 1) != 0;
  if (kept.has(SFX_VOLUME_KEY)) setSoundEffectsLevel(mixer, kept.get(SFX_VOLUME_KEY, 0.f));
}
}  // namespace PlayerView
