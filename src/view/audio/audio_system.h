#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/timed_line.h"
#include "engine/system/random.h"
#include "view/audio/audio_group.h"
#include "view/audio/poolable_audio_source.h"

namespace data {
enum class AudioGroupType : int;
enum class AudioSourceType : int;
}  // namespace data

class Mixer;

namespace PlayerView {
// How a sound is played; with nothing set, as it was recorded.
struct PlaybackParameters {
  float DelayMin = 0, DelayMax = 0;          // seconds
  float PitchMin = 0, PitchMax = 0;          // 0: as recorded
  float VolumeMin = 0, VolumeMax = 0;        // the same
  float VolumeMultiplier = 0;                // counts before the range
  std::optional<Vector3> FixedWorldPt = {};  // heard from there
  std::optional<float> PitchIn = {};  // so many seconds it winds up from a standstill; not with a delay
};

// The moments that content/Sounds/Snapshots.txt mixes.
ENUM(AudioMixerSnapshotType, UNSPECIFIED, Startup, Gameplay, Menu, KnockedDown, Muted, Boss, Clip)

// Plays the game's sounds by their types, its music, and mixes them.
class AudioSystem : public Component {
 public:
  static constexpr int MAX_SAME_AUDIO_SOURCE_PLAYING_SIMULTANEOUSLY = 24;  // more are dropped
  static constexpr float FADE_DURATION_AGGRESSIVE = 0.5f;
  static constexpr float AMBIENT_MUSIC_DUCKING_LEVEL = 10;  // decibels

  // ---- sounds. Too many of a kind at once are dropped, as content/Sounds/levels.txt says. What goes round
  // and round fades as soon as nobody asks any more whether it plays already, so that none is forgotten
  void playSfx(data::AudioSourceType, const PlaybackParameters& = {});
  void playSfxIfNotAlreadyPlaying(data::AudioSourceType, const PlaybackParameters& = {});
  void playSfxGrp(data::AudioGroupType, const PlaybackParameters& = {});  // each time another of the group
  void playSfxGrpLimitPolyphony(data::AudioGroupType, int maxPlaying, const PlaybackParameters& = {});
  int numberOfSfxAudioSourcePlaying(data::AudioSourceType) const;
  int numberOfSfxAudioGroupPlaying(data::AudioGroupType) const;
  Ref<PoolableAudioSource> getFirstPlayingAudioSource(data::AudioSourceType) const;
  void stopAudioSources(data::AudioSourceType);
  void stopAudioGroup(data::AudioGroupType);
  void fadeOutAudioSources(data::AudioSourceType, float duration);
  void PitchInAndPlaySFX(data::AudioSourceType sound, float duration) {
    playSfx(sound, {.PitchIn = duration});
  }
  void PitchOutAudioSources(data::AudioSourceType, float duration);  // winds down and stops

  // ---- music: one piece at a time, and the next one once the change to it is through
  void playMusic(data::AudioSourceType music) { m_targetMusic = music; }
  void stopMusic() { playMusic({}); }
  Routine<> playMusicDelayed(data::AudioSourceType, float delay);
  void SetNoFadeForNextMusicTrack() { m_ignoreFadeThisMusicTrack = true; }
  data::AudioSourceType GetTargetMusic() const { return m_targetMusic; }
  Ref<AudioSource> GetActiveMusicSource() const { return m_playing; }

  // ---- what comes again and again, after pauses by chance. The music steps back for it
  void PlayAmbient(data::AudioSourceType, float minDelay, float maxDelay);
  void StopAmbient(data::AudioSourceType ambient) { m_ambient.erase(ambient); }  // what sounds ends by itself
  void StopAllAmbient();

  // ---- the mix
  Mixer& mixer() const;
  void transitionToSnapshot(AudioMixerSnapshotType, float duration);
  AudioMixerSnapshotType activeSnapshot() const { return m_activeSnapshot; }
  bool isAway() const { return m_snapshotPriorToPause != AudioMixerSnapshotType::UNSPECIFIED; }
  Switch AdPlays;  // whoever shows an advertisement holds it, or tells it on the services' event bus

 private:
  void created() override;
  void enabled() override;
  void disabled() override;
  void update() override;

  using Sources = std::vector<Ref<PoolableAudioSource>>;
  Sources activeSources(data::AudioSourceType) const;
  PoolableAudioSource* take(data::AudioSourceType, std::string clip, const PlaybackParameters&);
  bool hasRoomFor(const data::Recording&, const data::SoundLevel&, double start) const;
  std::string chooseTake(const data::Recording&, const data::SoundLevel&, std::string clip, double now);
  void onCue(const Cue&);
  void reclaim();
  void fadeUnasked();
  static Routine<> windDown(Ref<PoolableAudioSource>, uint64_t play, float duration, bool byPitch);

  struct Track {
    std::string clip;  // none: silence
    bool isWalk = false;
  };
  Track trackOf(data::AudioSourceType) const;
  AudioSource& sourceOf(const std::string& clip);
  Routine<> followTargetMusic();
  Routine<> crossFade(Track to, float duration);

  struct Ambient {
    float minDelay, maxDelay;
    double next;
    bool sounds = false;
  };
  void playAmbientTracks();
  void duckMusic();

  void onAdPlaybackStart() { m_ad = AdPlays.hold(); }
  void onAdPlaybackStop() { m_ad.release(); }
  Token m_ad;

  void onPaused(bool away);
  Routine<> pause(bool away);

  Sources m_activePoolableAudioSources;
  std::map<data::AudioSourceType, size_t> m_takes;  // how many of its recordings have been played
  std::map<data::AudioGroupType, AudioGroup> m_audioGroups;
  struct Starts {
    double last = -1e9;
    int inRow = 0;
  };
  std::map<std::string_view, Starts> m_starts;  // of each recording
  Random m_chance;                              // its own: what is heard changes nothing in the fight

  std::map<std::string, Ref<AudioSource>> m_musicAudioSources;  // by recording
  data::AudioSourceType m_targetMusic{};
  Ref<AudioSource> m_playing, m_walk;  // what sounds now, and the piece of the walk that sounded last
  bool m_ignoreFadeThisMusicTrack = false;
  std::map<data::AudioSourceType, Ambient> m_ambient;

  AudioMixerSnapshotType m_activeSnapshot{}, m_snapshotPriorToPause{};
};

// For whoever is not sure that anybody listens: sound(data::AudioSourceType::SfxUi_ButtonGeneric)
void sound(data::AudioSourceType, const PlaybackParameters& = {});
void sound(data::AudioGroupType, const PlaybackParameters& = {});
}  // namespace PlayerView
