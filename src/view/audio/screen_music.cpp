#include "view/audio/screen_music.h"

#include <utility>

#include "logic/dungeon/active_dungeon.h"
#include "logic/game_state.h"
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

Token noMusic() {
  const Ref<AudioSystem> audio = Binder::AudioSystem;
  if (!audio) return {};
  const auto before = audio->GetTargetMusic();
  audio->stopMusic();
  return Token([audio, before] {
    const auto run = GameLogic::activeRun();
    const bool leaves = !run || run->CurrentGameplayState == GameLogic::GameplayState::RETIREMENT;
    if (audio && !leaves && audio->GetTargetMusic() == AudioSourceType::UNSPECIFIED) audio->playMusic(before);
  });
}
}  // namespace PlayerView
