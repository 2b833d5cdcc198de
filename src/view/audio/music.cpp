#include <algorithm>
#include <cmath>

#include "data/config/audio.h"
#include "data/enums/audio_category_type.h"
#include "data/enums/audio_source_type.h"
#include "data/looks/sounds.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/sound/sound_player.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "view/audio/audio_system.h"
#include "view/audio/street_sounds.h"

namespace PlayerView {
using data::AudioSourceType;

namespace {
// Whether this is the music of screens that are visited often and briefly. It goes on where it was
// interrupted: otherwise the player would always hear its first bars.
bool isScreenMusic(const std::string& clip) {
  for (auto music : {AudioSourceType::Music_Gacha_Summoning_Loop, AudioSourceType::Music_Supplies_Loop}) {
    for (const std::string& recording : data::recordingsOf(music).clips) {
      if (recording == clip) return true;
    }
  }
  return false;
}
}  // namespace

// Returns the recording for this type of music. Its `clip` is empty if no music should play.
AudioSystem::Track AudioSystem::chooseMusicTrack(AudioSourceType music) const {
  const auto& player = GameLogic::Binder::GameState.Player;
  if (!player || !player->settings.MusicEnabled) return {};
  const auto& clips = data::recordingsOf(music).clips;
  if (clips.empty()) return {};
  if (music != AudioSourceType::Music_Gameplay) return {clips.front()};
  if (const data::SoundPlace* place = soundsOfRun()) {
    const size_t turn = m_place == place->music ? size_t(m_rounds) / 2 : 0;
    const bool isLater = turn % 2 == 1 && !place->later.empty();
    return {isLater ? place->later[turn / 2 % place->later.size()] : place->music, true};
  }
  // There is no street music for this moment, for example between two runs: go on with the last one.
  return {m_walk ? std::string(m_walk->clip) : std::string(clips.front()), true};
}

AudioSource& AudioSystem::musicSourceFor(const std::string& clip) {
  Ref<AudioSource>& source = m_musicAudioSources[clip];
  if (!source) {
    source = object().addChild("Music").add<AudioSource>();
    source->clip = clip;
    source->group = MixerGroup::MusicMaster;
    const data::Recording* recording = data::findRecording(clip);
    source->loop = recording && recording->loops;
    source->priority = 0;
  }
  return *source;
}

Routine<> AudioSystem::playMusicDelayed(AudioSourceType music, float delay) {
  co_await seconds(delay);
  playMusic(music);
}

Routine<> AudioSystem::followTargetMusic() {
  for (;;) {
    const Track track = chooseMusicTrack(m_targetMusic);
    if (track.clip != (m_playing ? std::string(m_playing->clip) : ""))
      co_await crossFade(track, m_playing && !m_ignoreFadeThisMusicTrack ? FADE_DURATION_AGGRESSIVE : 0);
    m_ignoreFadeThisMusicTrack = false;
    co_await nextFrame();
  }
}

// Fades from the current music to `track`.
Routine<> AudioSystem::crossFade(Track track, float duration) {
  const Ref<AudioSource> from = m_playing;
  const Ref<AudioSource> to = track.clip.empty() ? Ref<AudioSource>() : Ref(musicSourceFor(track.clip));
  trace("Music", {{"clip", track.clip}});
  const bool goesOnLater = from && (from == m_walk || isScreenMusic(from->clip));
  // Start street music at the second that the last street music has reached: both have the same chords there.
  if (to && track.isWalk && m_walk) {
    to->playFrom(m_walk->time());
  } else if (to) {
    to->play();
  }
  if (track.isWalk) m_walk = to;
  for (double passed = 0; from && passed < duration; passed += clock().unscaledDelta) {
    const auto share = float(passed / duration);
    from->volume = 1 - share;
    if (to) to->volume = share;
    co_await nextFrame();
  }
  if (to) to->volume = 1;
  if (from && goesOnLater) from->pause();
  if (from && !goesOnLater) from->stop();
  m_playing = to;
}

// Counts the rounds of the street music: after every second one, another piece takes its turn.
void AudioSystem::countRounds() {
  constexpr double round = 57.6;  // seconds; all street music has the same chords again after this time
  const data::SoundPlace* place = soundsOfRun();
  if (place && m_place != place->music) {
    m_place = place->music;
    m_rounds = 0;
  }
  if (!m_walk || m_walk != m_playing) return;
  const double time = std::fmod(m_walk->time(), round);
  if (time < m_roundTime) ++m_rounds;
  m_roundTime = time;
}

void AudioSystem::PlayAmbient(AudioSourceType ambient, float minDelay, float maxDelay) {
  const double next = clock().unscaledTime + m_chance.between(minDelay, maxDelay);
  m_ambient.try_emplace(ambient, Ambient{minDelay, maxDelay, next});
}

void AudioSystem::StopAllAmbient() {
  for (auto& [sound, ambient] : m_ambient) stopAudioSources(sound);
  m_ambient.clear();
}

void AudioSystem::playDueAmbientSounds() {
  const double now = clock().unscaledTime;
  for (auto& [sound, ambient] : m_ambient) {
    const bool sounds = numberOfSfxAudioSourcePlaying(sound) > 0;
    if (std::exchange(ambient.sounds, sounds) && !sounds)
      ambient.next = now + m_chance.between(ambient.minDelay, ambient.maxDelay);
    if (!sounds && ambient.next <= now) playSfx(sound);
  }
}

// Lowers the music quickly when certain sounds begin, and raises it slowly afterwards.
void AudioSystem::updateMusicDucking() {
  // Roughly how many seconds the music takes to get quieter (`stepsBack`) and to get louder again
  // (`comesBack`).
  constexpr float stepsBack = 0.05f, comesBack = 0.5f;
  float wanted = 0;
  for (auto& source : m_activePoolableAudioSources) {
    if (!source || !source->recording || !source->AudioSource->isPlaying()) continue;
    const bool isAmbient =
        App::ConfigAudio::AudioCategory(source->AudioSourceType) == data::AudioCategoryType::Ambience;
    const bool isNearlyOver = source->AudioSource->time() > source->recording->seconds * 2 / 3;
    if (isAmbient) wanted = std::max(wanted, AMBIENT_MUSIC_DUCKING_LEVEL);
    if (!isNearlyOver) wanted = std::max(wanted, source->rules->ducks);
  }
  float& now = mixer().musicDucking;
  const float time = wanted > now ? stepsBack : comesBack;
  now += (wanted - now) * std::min(1.f, float(clock().unscaledDelta) / time);
}

// Returns by how many decibels a sound of this priority must be softer now, so that more important ones are
// heard. Only the noise of the fight steps back: blows, houses, defenders.
float AudioSystem::hushFor(int priority) const {
  constexpr int noise = 50;
  constexpr float most = 6;
  float hush = 0;
  if (priority < noise) return hush;
  for (auto& source : m_activePoolableAudioSources) {
    if (!source || !source->rules || source->rules->priority >= priority) continue;
    const AudioSource& speaker = *source->AudioSource;
    if (speaker.isPlaying() && !speaker.loop && speaker.time() <= source->recording->seconds * 2 / 3)
      hush = std::max(hush, std::min(most, source->rules->ducks));
  }
  return hush;
}

// Makes each sound softer, or lets it get louder again, as hushFor() says.
void AudioSystem::updateHush() {
  constexpr float stepsBack = 0.05f, comesBack = 0.3f;  // seconds, as in updateMusicDucking()
  for (auto& source : m_activePoolableAudioSources) {
    if (!source || !source->rules || source->AudioSource->loop) continue;
    const float before = source->hush, wanted = hushFor(source->rules->priority);
    const float time = wanted > before ? stepsBack : comesBack;
    source->hush += (wanted - before) * std::min(1.f, float(clock().unscaledDelta) / time);
    source->AudioSource->volume *= std::pow(10.f, (before - source->hush) / 20);
  }
}
}  // namespace PlayerView
