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
// All street music has the same chords again after this many seconds.
constexpr double streetRound = 57.6;
// Screens that have several pieces of music begin with another one after this many seconds.
constexpr double screenTurn = 60;
// Music of fights has a new melody after this many seconds.
constexpr double phrase = 14.4;
// Seconds of music before a melody. The speakers mute the first frame of a recording that starts in the
// middle, which would cost the melody its first beat.
constexpr double upbeat = 0.05;

// The most important noise of the fight has this priority. The music steps back only for more important
// sounds.
constexpr int noise = 50;

// Whether this is music of boss fights or frenzies.
bool isFightMusic(AudioSourceType music) {
  using enum AudioSourceType;
  return music == Music_Boss || music == SfxBerserk_Music_Boss_Loop || music == SfxBerserk_Music_Main_Loop;
}

// Returns by how many decibels something is softer in the next frame. It gets softer quickly, and louder
// slowly.
float nextDucking(float decibels, float wanted, double frame) {
  constexpr float stepsBack = 0.05f, comesBack = 0.4f;  // roughly how many seconds each takes
  const float time = wanted > decibels ? stepsBack : comesBack;
  return decibels + (wanted - decibels) * std::min(1.f, float(frame) / time);
}
}  // namespace

// Returns the recording for this type of music. Its `clip` is empty if no music should play.
AudioSystem::Track AudioSystem::chooseMusicTrack(AudioSourceType music) const {
  const auto& player = GameLogic::Binder::GameState.Player;
  if (!player || !player->settings.MusicEnabled) return {};
  const auto& clips = data::recordingsOf(music).clips;
  if (clips.empty()) return {};
  const bool isHunt = music == AudioSourceType::Music_Gameplay_Bosshunt;
  Track track{clips.front(), music == AudioSourceType::Music_Gameplay || isHunt, isFightMusic(music)};
  if (!track.isStreet) {
    // Many screens are closed at once: then the music from before goes on.
    constexpr double glance = 6;  // seconds
    if (!track.isFight && !m_track.clip.empty() && clock().unscaledTime - m_asked < glance) return m_track;
    // The pieces of a screen take turns, but none begins while the player stays on the screen.
    const bool goesOn = std::ranges::any_of(clips, [&](auto& clip) { return clip == m_track.clip; });
    track.clip = goesOn ? m_track.clip : clips[size_t(clock().unscaledTime / screenTurn) % clips.size()];
    return track;
  }
  if (const data::SoundPlace* place = soundsOfRun()) {
    // A strong squad crosses a district in a few seconds. The music changes when it stays in one, and each
    // piece plays for a while.
    constexpr double passesThrough = 3, shortestPiece = 45;  // seconds
    const bool isNew = m_place != place->music || clock().unscaledTime - m_arrival < passesThrough;
    if (m_street && ((isNew && m_track.isStreet) || m_streetPlayed < shortestPiece)) {
      track.clip = std::string(m_street->clip);
      return track;
    }
    // After two rounds, another piece takes its turn.
    const size_t turn = m_place == place->music ? size_t(m_stay / (2 * streetRound)) : 0;
    if (isHunt) {
      if (turn % 2 == 1) track.clip = place->music;
    } else {
      const bool isLater = turn % 2 == 1 && !place->later.empty();
      track.clip = isLater ? place->later[turn / 2 % place->later.size()] : place->music;
    }
  } else if (m_street) {  // between two runs, the last street's music goes on
    track.clip = std::string(m_street->clip);
  }
  return track;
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

void AudioSystem::playMusic(AudioSourceType music) {
  if (std::exchange(m_targetMusic, music) != music) m_asked = clock().unscaledTime;
}

Routine<> AudioSystem::playMusicDelayed(AudioSourceType music, float delay) {
  co_await seconds(delay);
  playMusic(music);
}

Routine<> AudioSystem::followTargetMusic() {
  for (;;) {
    const Track track = chooseMusicTrack(m_targetMusic);
    if (track.clip != m_track.clip)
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
  if (to && track.isStreet && m_street) {
    // Start at the second that the last street music has reached: both have the same chords there.
    to->playFrom(m_street->time());
  } else if (to && track.isFight && m_fight) {
    // Keep the beat if a boss comes or falls in a frenzy. Otherwise begin with the next melody: most fights
    // are so short that the player would always hear the first one.
    to->playFrom(from ? m_fight->time() : phrase * std::floor(m_fight->time() / phrase + 1) - upbeat);
  } else if (to) {
    to->play();
  }
  if (track.isStreet && m_street != to) m_streetPlayed = 0;
  if (track.isStreet) m_street = to;
  if (track.isFight) m_fight = to;
  for (double passed = 0; from && passed < duration; passed += clock().unscaledDelta) {
    const auto share = float(passed / duration);
    from->volume = 1 - share;
    if (to) to->volume = share;
    co_await nextFrame();
  }
  if (to) to->volume = 1;
  if (from) from->pause();  // it goes on there when it plays again
  m_playing = to;
  m_track = track;
}

// Adds instruments to the music of a boss fight, or takes them away. They have a recording of their own,
// which plays at the same second as that music.
void AudioSystem::updateClimax() {
  constexpr double fade = 0.5;  // seconds
  const std::string& base = data::recordingsOf(AudioSourceType::Music_Boss).clips.front();
  AudioSource& added = musicSourceFor(data::recordingsOf(AudioSourceType::Music_Climax).clips.front());
  const bool plays = isClimax && m_track.clip == base;
  if (plays && !added.isPlaying()) {
    added.volume = 0;
    added.playFrom(m_playing->time());
  }
  const auto step = float(clock().unscaledDelta / fade);
  added.volume = std::clamp(added.volume + (plays ? step : -step), 0.f, 1.f);
  if (added.volume <= 0 && !plays) added.stop();
}

// Measures how long the street music has played in this kind of district.
void AudioSystem::measureStay() {
  const data::SoundPlace* place = soundsOfRun();
  if (place && m_place != place->music) {
    m_place = place->music;
    m_arrival = clock().unscaledTime;
    // Count from the beginning of a round, so that the next piece begins with one.
    m_stay = m_street ? std::fmod(m_street->time(), streetRound) : 0;
  }
  if (!m_street || !m_street->isPlaying()) return;
  m_stay += clock().unscaledDelta;
  m_streetPlayed += clock().unscaledDelta;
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

// Returns by how many decibels a sound of this priority must be softer now, so that more important sounds are
// heard.
float AudioSystem::duckingAt(int priority) const {
  float ducking = 0;
  for (auto& source : m_activePoolableAudioSources) {
    if (!source || !source->rules || source->rules->priority >= priority) continue;
    const AudioSource& speaker = *source->AudioSource;
    const bool isNearlyOver = speaker.time() > source->recording->seconds * 2 / 3;
    if (speaker.isPlaying() && !isNearlyOver) ducking = std::max(ducking, source->rules->ducks);
  }
  return ducking;
}

// The same for sounds other than music. Only the noise of the fight gets softer: blows, houses, defenders.
float AudioSystem::noiseDuckingAt(int priority) const {
  constexpr float most = 10;
  return priority < noise ? 0 : std::min(most, duckingAt(priority));
}

// Whether a sound of this priority need not begin: it belongs to the least important noise, such as steps,
// swings and shots, and would only blur a more important sound that plays now.
bool AudioSystem::isCovered(int priority) const {
  constexpr int leastImportant = 110;
  constexpr float covers = 4;  // decibels of ducking
  return priority >= leastImportant && duckingAt(leastImportant) >= covers;
}

// Makes the music and the noise of the fight softer while important sounds play, and then louder again.
void AudioSystem::updateDucking() {
  const double frame = clock().unscaledDelta;
  const bool hasAmbient = std::ranges::any_of(m_activePoolableAudioSources, [](auto& source) {
    return source && source->AudioSource->isPlaying() &&
           App::ConfigAudio::AudioCategory(source->AudioSourceType) == data::AudioCategoryType::Ambience;
  });
  float& music = mixer().musicDucking;
  music = nextDucking(music, std::max(duckingAt(noise), hasAmbient ? AMBIENT_MUSIC_DUCKING_LEVEL : 0), frame);
  for (auto& source : m_activePoolableAudioSources) {
    if (!source || !source->rules || source->AudioSource->loop) continue;
    const float before = source->ducking;
    source->ducking = nextDucking(before, noiseDuckingAt(source->rules->priority), frame);
    source->AudioSource->volume *= std::pow(10.f, (before - source->ducking) / 20);
  }
}
}  // namespace PlayerView
