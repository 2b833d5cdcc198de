#include "view/audio/screen_music.h"

#include <utility>

#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioSourceType;

void ScreenMusic::play(AudioSourceType music) {
  const auto audio = Binder::AudioSystem;
  if (!audio) return;
  if (m_playing == AudioSourceType::UNSPECIFIED) m_before = audio->GetTargetMusic();
  audio->playMusic(m_playing = music);
}

void ScreenMusic::stop() {
  const auto music = std::exchange(m_playing, {});
  const auto audio = Binder::AudioSystem;
  if (audio && music != AudioSourceType::UNSPECIFIED && audio->GetTargetMusic() == music)
    audio->playMusic(m_before);
}
}  // namespace PlayerView
