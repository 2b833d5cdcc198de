#include "engine/sound/audio_source.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene.h"
#include "engine/sound/clip.h"
#include "engine/sound/sound_player.h"

DEFINE_COMPONENT(AudioSource)
DEFINE_COMPONENT(AudioListener)

void AudioSource::play(double delay) {
  static uint64_t starts = 0;
  if (m_state != State::Paused) m_time = 0;
  m_state = clip.empty() || !findClip(clip) ? State::Stopped : State::Playing;
  m_delay = delay;
  m_start = ++starts;
}

void AudioSource::playFrom(double seconds) {
  play();
  const Clip* playing = clip.empty() ? nullptr : findClip(clip);
  if (playing) m_time = std::fmod(seconds, playing->length());
}

void AudioSource::pause() {
  if (m_state == State::Playing) m_state = State::Paused;
}

void AudioSource::stop() {
  m_state = State::Stopped;
  m_time = 0;
}

void AudioSource::enabled() {
  soundPlayerOf(scene()).m_sources.push_back(this);
  if (playOnEnable) play();
}

void AudioSource::disabled() {
  stop();
  std::erase(soundPlayerOf(scene()).m_sources, this);
}

void AudioSource::advance(double seconds) {
  if (m_state != State::Playing) return;
  m_delay -= seconds;
  if (m_delay > 0) return;
  const Clip* playing = clip.empty() ? nullptr : findClip(clip);
  if (!playing) return stop();
  m_time += std::min(seconds, -m_delay) * pitch;
  m_delay = std::min(m_delay, 0.0);
  if (m_time < playing->length()) return;
  if (!loop) return stop();
  m_time = std::fmod(m_time, playing->length());
}

void AudioListener::enabled() { m_before = std::exchange(soundPlayerOf(scene()).listener, Ref(this)); }
void AudioListener::disabled() {
  const auto sound = scene().root().findHere<SoundPlayer>();
  if (!sound) return;
  // The listeners form a list, linked by `m_before`. Remove this listener from the list.
  Ref<AudioListener>* next = &sound->listener;
  while (*next && next->get() != this) next = &(*next)->m_before;
  if (*next) *next = m_before;
}
