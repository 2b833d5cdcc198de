#include "view/audio/audio_system.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/config/audio.h"
#include "data/config/object_pools.h"
#include "data/enums/audio_category_type.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "data/looks/sounds.h"
#include "engine/device/application.h"
#include "engine/loop/trace.h"
#include "engine/motion/easing.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "services/binder.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioCategoryType, data::AudioSourceType;

namespace {
constexpr float nearby = 24;  // metres from the camera; nearer sounds get no louder
// The same in boss fights: the stronger the squad, the further away the camera stands, up to about 50 metres.
constexpr float nearbyInBossFights = 52;
constexpr float farAway = 120;  // metres from the camera; more distant sounds get no softer

bool isSoundOn() {
  const auto& player = GameLogic::Binder::GameState.Player;
  return !player || player->settings.SoundEnabled;
}

bool isEnabledInSettings(AudioSourceType sound) {
  const auto& player = GameLogic::Binder::GameState.Player;
  const bool isMusic = App::ConfigAudio::AudioCategory(sound) == AudioCategoryType::Music;
  return isMusic ? !player || player->settings.MusicEnabled : isSoundOn();
}

MixerGroup groupOf(AudioSourceType sound) {
  switch (App::ConfigAudio::AudioCategory(sound)) {
    case AudioCategoryType::Music: return MixerGroup::MusicMaster;
    case AudioCategoryType::SfxUi: return MixerGroup::SFXUI;
    default: return MixerGroup::SFXGameplay;
  }
}

bool isRangeSet(float min, float max) { return min > 0 && max > 0 && !(min == 1 && max == 1); }
}  // namespace

void AudioSystem::created() {
  for (auto& [name, number] : namesOf(data::AudioGroupType{})) {
    const auto group = data::AudioGroupType(number);
    const auto& sounds = App::ConfigAudio::SFX_AUDIO_GROUP(group);
    if (!sounds.empty()) m_audioGroups.try_emplace(group, sounds, m_chance);
  }
}

void AudioSystem::enabled() {
  on(cueEvents().sound, &AudioSystem::onCue);
  on(application().paused, &AudioSystem::onPaused);
  on(Service::Binder::EventBus.OnAdPlaybackStart, &AudioSystem::onAdPlaybackStart);
  on(Service::Binder::EventBus.OnAdPlaybackStop, &AudioSystem::onAdPlaybackStop);
  start(followTargetMusic());
}

void AudioSystem::disabled() {
  for (auto& source : m_activePoolableAudioSources) {
    if (source) Binder::PersistentAudioSourcePool->returnObject(*source);
  }
  m_activePoolableAudioSources.clear();
}

void AudioSystem::update() {
  fadeUnrequestedLoops();
  returnFinishedSources();
  playDueAmbientSounds();
  updateDucking();
  updateClimax();
  measureStay();
}

bool AudioSystem::playSfx(AudioSourceType sound, const PlaybackParameters& how) {
  const auto& recordings = data::recordingsOf(sound);
  if (recordings.clips.empty() || !isEnabledInSettings(sound) || !App::ConfigObjectPools::canPlayAsSfx(sound))
    return false;
  if (numberOfSfxAudioSourcePlaying(sound) >= MAX_SAME_AUDIO_SOURCE_PLAYING_SIMULTANEOUSLY) return false;
  PoolableAudioSource* source =
      prepareSourceFromPool(sound, recordings.clips[m_takes[sound]++ % recordings.clips.size()], how);
  if (!source) return false;
  AudioSource& speaker = *source->AudioSource;
  speaker.pitch *= recordings.pitch;
  speaker.loop = recordings.loops;
  const bool waits = how.DelayMin > 0 || how.DelayMax > 0;
  speaker.play(waits ? m_chance.between(how.DelayMin, how.DelayMax) : 0);
  if (waits || !how.PitchIn) return true;
  const float pitch = std::exchange(speaker.pitch, 0);
  const auto wind = [source = Ref(*source), play = source->play, pitch](float share) {
    if (source && source->play == play) source->AudioSource->pitch = pitch * share;
  };
  Sequence().then(progress(*how.PitchIn, wind, Easing::Function::OUT_QUINT)).start(object());
  return true;
}

void AudioSystem::playSfxIfNotAlreadyPlaying(AudioSourceType sound, const PlaybackParameters& how) {
  const auto sources = activeSources(sound);
  if (sources.empty()) playSfx(sound, how);
  for (auto& source : sources) {
    if (isEnabledInSettings(sound)) source->unasked = 0;
  }
}

void AudioSystem::playSfxGrp(data::AudioGroupType group, const PlaybackParameters& how) {
  const auto found = m_audioGroups.find(group);
  if (found != m_audioGroups.end()) playSfx(found->second.GetNextAst(), how);
}

void AudioSystem::playSfxGrpLimitPolyphony(data::AudioGroupType group, int maxPlaying,
                                           const PlaybackParameters& how) {
  if (numberOfSfxAudioGroupPlaying(group) < maxPlaying) playSfxGrp(group, how);
}

AudioSystem::Sources AudioSystem::activeSources(AudioSourceType sound) const {
  Sources sources;
  std::ranges::copy_if(m_activePoolableAudioSources, std::back_inserter(sources),
                       [&](auto& source) { return source && source->AudioSourceType == sound; });
  return sources;
}

int AudioSystem::numberOfSfxAudioSourcePlaying(AudioSourceType sound) const {
  return int(std::ranges::count_if(m_activePoolableAudioSources,
                                   [&](auto& source) { return source && source->AudioSourceType == sound; }));
}

int AudioSystem::numberOfSfxAudioGroupPlaying(data::AudioGroupType group) const {
  if (!m_audioGroups.contains(group)) return std::numeric_limits<int>::max();
  return int(std::ranges::count_if(m_activePoolableAudioSources, [&](auto& source) {
    return source && App::ConfigAudio::isInAudioGroup(source->AudioSourceType, group);
  }));
}

Ref<PoolableAudioSource> AudioSystem::getFirstPlayingAudioSource(AudioSourceType sound) const {
  const auto sources = activeSources(sound);
  return sources.empty() ? Ref<PoolableAudioSource>() : sources.front();
}

void AudioSystem::stopAudioSources(AudioSourceType sound) {
  for (auto& source : activeSources(sound)) source->AudioSource->stop();
}

void AudioSystem::stopAudioGroup(data::AudioGroupType group) {
  const auto sources = m_activePoolableAudioSources;
  for (auto& source : sources) {
    if (source && App::ConfigAudio::isInAudioGroup(source->AudioSourceType, group))
      stopAudioSources(source->AudioSourceType);
  }
}

void AudioSystem::fadeOutAudioSources(AudioSourceType sound, float duration) {
  for (auto& source : activeSources(sound)) start(fadeOutAndStop(source, source->play, duration, false));
}

void AudioSystem::PitchOutAudioSources(AudioSourceType sound, float duration) {
  for (auto& source : activeSources(sound)) start(fadeOutAndStop(source, source->play, duration, true));
}

// Lowers the volume to 0, or the pitch if `pitchInsteadOfVolume` is set, and then stops the sound.
Routine<> AudioSystem::fadeOutAndStop(Ref<PoolableAudioSource> source, uint64_t playNumber, float duration,
                                      bool pitchInsteadOfVolume) {
  float& value = pitchInsteadOfVolume ? source->AudioSource->pitch : source->AudioSource->volume;
  const float from = value;
  // If `source->play` has changed, the source plays another sound by now, which must not be stopped.
  for (float passed = 0; source && source->play == playNumber && source->AudioSource->isPlaying();) {
    const float share = duration > 0 ? std::min(passed / duration, 1.f) : 1;
    value = from * (1 - (pitchInsteadOfVolume ? Easing::Apply(share, Easing::Function::OUT_QUAD) : share));
    if (share >= 1) source->AudioSource->stop();
    co_await nextFrame();
    if (source)
      passed += float(source->clock().unscaledDelta);  // real time: slow motion must not slow the fade
  }
}

// Whether this recording may start at `start`: not too close to its last start, which can still lie in the
// future, and not if too many sounds of the recording or its group are playing.
bool AudioSystem::isWithinPlayLimits(const data::Recording& recording, const data::SoundRules& rules,
                                     double start) const {
  if (const auto last = m_starts.find(recording.name);
      last != m_starts.end() && std::abs(start - last->second.last) < last->second.gap - 1e-6)
    return false;
  int same = 0, group = 0;
  for (auto& source : m_activePoolableAudioSources) {
    if (!source || !source->recording || !source->AudioSource->isPlaying()) continue;
    same += source->recording == &recording;
    group += source->recording->group == recording.group;
  }
  return same < rules.most && group < rules.all;
}

std::string AudioSystem::chooseTake(const data::Recording& recording, const data::SoundRules& rules,
                                    std::string clip, double now) {
  // Some sounds play their variants in turn, from low to high. After this many seconds without a start, they
  // begin with the lowest again.
  constexpr double restartsAfter = 4;
  Starts& starts = m_starts[recording.name];
  starts.inRow = rules.varies || now - starts.last < restartsAfter ? starts.inRow + 1 : 0;
  starts.last = now;
  // Without a random gap, shots in a dense fight would tick like a clock.
  starts.gap = rules.gap * (rules.varies ? m_chance.between(0.6f, 1.4f) : 1);
  if (recording.takes == 1 || !(rules.climbs || rules.varies)) return clip;
  return data::soundClipName(recording, starts.inRow % recording.takes);
}

// Prepares a sound source from the pool. The caller plays it. Returns null if the sound may not start now.
PoolableAudioSource* AudioSystem::prepareSourceFromPool(AudioSourceType sound, std::string clip,
                                                        const PlaybackParameters& how) {
  static const data::SoundRules plain;
  const data::Recording* recording = data::findRecording(clip);
  const data::SoundRules& rules = recording ? data::soundRulesOf(*recording) : plain;
  if (recording) {
    const double start = clock().unscaledTime + how.DelayMin;
    if (!isWithinPlayLimits(*recording, rules, start) || isCovered(rules.priority)) return nullptr;
    clip = chooseTake(*recording, rules, std::move(clip), start);
  }
  PoolableAudioSource& source = Binder::PersistentAudioSourcePool->getObject();
  source.AudioSourceType = sound;
  source.recording = recording;
  source.rules = recording ? &rules : nullptr;
  const float decibels = GameLogic::isBossFight() ? rules.besideBoss : rules.volume;
  source.OrigVolume = std::pow(10.f, decibels / 20);
  source.object().setActive(true);
  source.object().setPosition(how.FixedWorldPt.value_or(Vector3{}));
  AudioSettings& settings = source.AudioSource->settings();
  settings.clip = std::move(clip);
  settings.group = groupOf(sound);
  settings.priority = rules.priority;
  settings.volume = source.OrigVolume;
  if (how.VolumeMultiplier > 0)
    settings.volume *= how.VolumeMultiplier;
  else if (isRangeSet(how.VolumeMin, how.VolumeMax))
    settings.volume = m_chance.between(how.VolumeMin, how.VolumeMax);
  if (isRangeSet(how.PitchMin, how.PitchMax)) settings.pitch = m_chance.between(how.PitchMin, how.PitchMax);
  if (rules.varies) {
    settings.pitch *= m_chance.between(0.94f, 1.06f);  // up to a half-tone lower or higher
    settings.volume *= m_chance.between(0.8f, 1);
  }
  source.ducking = noiseDuckingAt(rules.priority);
  settings.volume *= std::pow(10.f, -source.ducking / 20);
  if (how.FixedWorldPt) {
    settings.spatialBlend = 1;
    settings.minDistance = GameLogic::isBossFight() ? nearbyInBossFights : nearby;
    settings.maxDistance = farAway;
  }
  m_activePoolableAudioSources.push_back(source);
  trace("Sound", {{"clip", settings.clip}, {"type", data::nameOfSound(sound)}, {"pitch", settings.pitch}});
  return &source;
}

// Plays the sound that a cue asks for. The cue names a recording, not a type of sound.
void AudioSystem::onCue(const Cue& cue) {
  if (!isSoundOn()) return;
  const bool isOnScreen = !cue.object || cue.object->rect;
  PlaybackParameters how;
  if (!isOnScreen) how.FixedWorldPt = cue.object->position();
  PoolableAudioSource* source = prepareSourceFromPool(AudioSourceType::UNSPECIFIED, cue.name, how);
  if (!source) return;
  if (isOnScreen) source->AudioSource->group = MixerGroup::SFXUI;
  source->AudioSource->play();
}

void AudioSystem::fadeUnrequestedLoops() {
  constexpr float patience = 0.2f;  // seconds from the last request for a looping sound until it fades
  constexpr float fade = 0.3f;      // seconds in which a looping sound fades out
  const float frame = std::min(float(clock().unscaledDelta), patience / 2);
  for (auto& source : m_activePoolableAudioSources) {
    if (!source || !source->AudioSource->loop) continue;
    source->unasked += frame;
    const float left = 1 - (source->unasked - patience) / fade;
    source->AudioSource->volume = source->OrigVolume * std::clamp(left, 0.f, 1.f);
    if (left > 0) continue;
    source->AudioSource->stop();
    trace("SoundEnds",
          {{"clip", source->AudioSource->clip}, {"type", data::nameOfSound(source->AudioSourceType)}});
  }
}

void AudioSystem::returnFinishedSources() {
  std::erase_if(m_activePoolableAudioSources, [](auto& source) {
    if (source && source->AudioSource->isPlaying()) return false;
    if (source) Binder::PersistentAudioSourcePool->returnObject(*source);
    return true;
  });
}

void playSound(AudioSourceType type, const PlaybackParameters& how) {
  if (Binder::AudioSystem) Binder::AudioSystem->playSfx(type, how);
}
void playSound(data::AudioGroupType group, const PlaybackParameters& how) {
  if (Binder::AudioSystem) Binder::AudioSystem->playSfxGrp(group, how);
}
}  // namespace PlayerView
