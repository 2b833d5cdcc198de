#include "view/audio/audio_system.h"

#include <algorithm>

#include "data/config/audio.h"
#include "data/config/object_pools.h"
#include "data/looks/assets.h"
#include "engine/scene/scene.h"
#include "logic/binder.h"
#include "logic/player/player.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioCategoryType, data::AudioSourceType;

namespace {
constexpr float nearby = 16, farAway = 120;  // so loud a sound of the city is where the camera stands

bool isWanted(AudioSourceType sound) {
  const auto& player = GameLogic::Binder::GameState.Player;
  if (!player) return true;
  return App::ConfigAudio::AudioCategory(sound) == AudioCategoryType::Music ? player->settings.MusicEnabled
                                                                            : player->settings.SoundEnabled;
}

MixerGroup groupOf(AudioSourceType sound) {
  switch (App::ConfigAudio::AudioCategory(sound)) {
    case AudioCategoryType::Music: return MixerGroup::MusicMaster;
    case AudioCategoryType::SfxUi: return MixerGroup::SFXUI;
    default: return MixerGroup::SFXGameplay;
  }
}
}  // namespace

void AudioSystem::created() {
  m_music = object().addChild("Music").add<AudioSource>();
  m_lastMusic = object().addChild("LastMusic").add<AudioSource>();
}

void AudioSystem::enabled() { on(cues().sound, &AudioSystem::onCue); }

void AudioSystem::disabled() {
  for (auto& source : m_activePoolableAudioSources) {
    if (source) Binder::AudioSourcePool->returnObject(*source);
  }
  m_activePoolableAudioSources.clear();
}

void AudioSystem::playSfx(AudioSourceType sound, const PlaybackParameters& how) {
  const auto& recordings = data::recordingsOf(sound);
  if (recordings.clips.empty() || !isWanted(sound) || !App::ConfigObjectPools::isPersistent(sound)) return;
  if (numberOfSfxAudioSourcePlaying(sound) >= MAX_SAME_AUDIO_SOURCE_PLAYING_SIMULTANEOUSLY) return;
  PoolableAudioSource& source =
      take(sound, recordings.clips[m_takes[sound]++ % recordings.clips.size()], how);
  source.AudioSource->pitch *= recordings.pitch;
  source.AudioSource->loop = recordings.loops;
  source.AudioSource->play(m_chance.between(how.DelayMin, how.DelayMax));
}

void AudioSystem::playSfxGrp(data::AudioGroupType group, const PlaybackParameters& how) {
  const auto& sounds = App::ConfigAudio::SFX_AUDIO_GROUP(group);
  if (!sounds.empty()) playSfx(sounds[m_astIndex[group]++ % sounds.size()], how);
}

int AudioSystem::numberOfSfxAudioSourcePlaying(AudioSourceType sound) const {
  return int(std::ranges::count_if(m_activePoolableAudioSources,
                                   [&](auto& source) { return source && source->AudioSourceType == sound; }));
}

PoolableAudioSource& AudioSystem::take(AudioSourceType sound, std::string clip,
                                       const PlaybackParameters& how) {
  PoolableAudioSource& source = Binder::AudioSourcePool->getObject();
  source.AudioSourceType = sound;
  source.object().setActive(true);
  source.object().setPosition(how.FixedWorldPt.value_or(Vector3{}));
  AudioSettings& settings = source.AudioSource->settings();
  settings = {};
  settings.clip = std::move(clip);
  settings.group = groupOf(sound);
  settings.volume = how.VolumeMultiplier;
  if (how.PitchMin > 0 && how.PitchMax > 0) settings.pitch = m_chance.between(how.PitchMin, how.PitchMax);
  if (how.FixedWorldPt) {
    settings.spatialBlend = 1;
    settings.minDistance = nearby;
    settings.maxDistance = farAway;
  }
  m_activePoolableAudioSources.push_back(source);
  return source;
}

// Animation graphs and cutscenes name recordings.
void AudioSystem::onCue(const Cue& cue) {
  PlaybackParameters how;
  if (cue.object && !cue.object->rect) how.FixedWorldPt = cue.object->position();
  take(AudioSourceType::UNSPECIFIED, cue.name, how).AudioSource->play();
}

void AudioSystem::update() {
  reclaim();
  fadeMusic();
}

void AudioSystem::reclaim() {
  std::erase_if(m_activePoolableAudioSources, [](auto& source) {
    if (source && source->AudioSource->isPlaying()) return false;
    if (source) Binder::AudioSourcePool->returnObject(*source);
    return true;
  });
}

void AudioSystem::playMusic(AudioSourceType music) {
  if (music == m_targetMusic) return;
  m_targetMusic = music;
  std::swap(m_music, m_lastMusic);
  m_music->stop();
  const auto& recordings = data::recordingsOf(music);
  if (recordings.clips.empty()) return;
  m_music->settings() = {};
  m_music->clip = recordings.clips[m_takes[music]++ % recordings.clips.size()];
  m_music->group = MixerGroup::MusicMaster;
  m_music->loop = true;
  m_music->volume = 0;
  m_music->play();
}

void AudioSystem::fadeMusic() {
  const float step = float(clock().unscaledDelta) / FADE_DURATION_AGGRESSIVE;
  m_music->volume = std::min(1.f, m_music->volume + step);
  m_music->mute = !isWanted(m_targetMusic);
  m_lastMusic->volume = std::max(0.f, m_lastMusic->volume - step);
  if (m_lastMusic->isPlaying() && m_lastMusic->volume <= 0) m_lastMusic->stop();
}

void sound(AudioSourceType type, const PlaybackParameters& how) {
  if (Binder::AudioSystem) Binder::AudioSystem->playSfx(type, how);
}
void sound(data::AudioGroupType group, const PlaybackParameters& how) {
  if (Binder::AudioSystem) Binder::AudioSystem->playSfxGrp(group, how);
}
}  // namespace PlayerView
