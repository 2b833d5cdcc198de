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
// Changes how a sound is played. Values that are not set change nothing.
struct PlaybackParameters {
  float DelayMin = 0, DelayMax = 0;  // seconds until the sound starts: a random value between both
  float PitchMin = 0, PitchMax = 0;  // range of the random pitch, as factors; 0: as recorded
  // Range of the random volume, which replaces the usual volume. Ignored if a limit is 0, or if both are 1.
  float VolumeMin = 0, VolumeMax = 0;
  // Factor for the sound's usual volume. If this is set, `VolumeMin` and `VolumeMax` are ignored. 0: not set.
  float VolumeMultiplier = 0;
  // Position of the sound in the world; none: equally loud everywhere.
  std::optional<Vector3> FixedWorldPt = {};
  // Seconds in which the pitch rises from 0, like that of a machine that starts. Ignored if `DelayMin` or
  // `DelayMax` is set.
  std::optional<float> PitchIn = {};
};

// The mixer's settings for moments such as a boss fight. content/Sounds/Snapshots.txt has the volumes.
ENUM(AudioMixerSnapshotType, UNSPECIFIED, Startup, Gameplay, Menu, KnockedDown, Muted, Boss, Clip, Frenzy)

// Plays sounds by their type, plays the music, and controls the mixer.
class AudioSystem : public Component {
 public:
  // The highest number of sounds of the same type that play at once.
  static constexpr int MAX_SAME_AUDIO_SOURCE_PLAYING_SIMULTANEOUSLY = 24;
  static constexpr float FADE_DURATION_AGGRESSIVE = 0.5f;
  // Decibels by which an ambient sound lowers the music.
  static constexpr float AMBIENT_MUSIC_DUCKING_LEVEL = 10;

  // ---- Sound effects
  // Plays a sound. Returns false, and does nothing, if it may not play now, for example because too many
  // copies of it are playing already.
  bool playSfx(data::AudioSourceType sound, const PlaybackParameters& = {});
  // Plays the sound if it does not play yet. A looping sound begins to fade 0.2 seconds after the last call.
  void playSfxIfNotAlreadyPlaying(data::AudioSourceType, const PlaybackParameters& = {});
  // Plays the next sound of the group. AudioGroup decides which one is next.
  void playSfxGrp(data::AudioGroupType, const PlaybackParameters& = {});
  void playSfxGrpLimitPolyphony(data::AudioGroupType, int maxPlaying, const PlaybackParameters& = {});
  int numberOfSfxAudioSourcePlaying(data::AudioSourceType) const;
  int numberOfSfxAudioGroupPlaying(data::AudioGroupType) const;
  Ref<PoolableAudioSource> getFirstPlayingAudioSource(data::AudioSourceType) const;
  void stopAudioSources(data::AudioSourceType);
  void stopAudioGroup(data::AudioGroupType);  // nothing uses it yet
  void fadeOutAudioSources(data::AudioSourceType, float duration);
  void PitchInAndPlaySFX(data::AudioSourceType sound, float duration) {
    playSfx(sound, {.PitchIn = duration});
  }
  // Lowers the pitch of all sounds of this type to 0 in `duration` seconds, then stops them.
  void PitchOutAudioSources(data::AudioSourceType, float duration);

  // ---- Music. A new piece waits until the current cross-fade has ended
  void playMusic(data::AudioSourceType);
  void stopMusic() { playMusic({}); }  // not used yet
  Routine<> playMusicDelayed(data::AudioSourceType, float delay);
  void SetNoFadeForNextMusicTrack() { m_ignoreFadeThisMusicTrack = true; }  // nothing uses it yet
  data::AudioSourceType GetTargetMusic() const { return m_targetMusic; }
  Ref<AudioSource> GetActiveMusicSource() const { return m_playing; }
  bool isClimax = false;  // whether more instruments play in the music of a boss fight

  // ---- Ambient sounds. Each is repeated after random pauses, and lowers the music while it plays
  void PlayAmbient(data::AudioSourceType, float minDelay, float maxDelay);
  // Stops repeating the sound. If it is playing now, it plays to its end.
  void StopAmbient(data::AudioSourceType ambient) { m_ambient.erase(ambient); }
  void StopAllAmbient();

  // ---- The mixer, its snapshots, and the sound while the app is in the background
  Mixer& mixer() const;
  void transitionToSnapshot(AudioMixerSnapshotType, float duration);
  AudioMixerSnapshotType activeSnapshot() const { return m_activeSnapshot; }
  bool isInBackground() const { return m_snapshotPriorToPause != AudioMixerSnapshotType::UNSPECIFIED; }
  // While a token from AdPlays.hold() exists, the sound goes on in the background, because a video is
  // playing.
  Switch AdPlays;

 private:
  void created() override;
  void enabled() override;
  void disabled() override;
  void update() override;

  using Sources = std::vector<Ref<PoolableAudioSource>>;
  Sources activeSources(data::AudioSourceType) const;
  PoolableAudioSource* prepareSourceFromPool(data::AudioSourceType, std::string clip,
                                             const PlaybackParameters&);
  bool isWithinPlayLimits(const data::Recording&, const data::SoundRules&, double start) const;
  std::string chooseTake(const data::Recording&, const data::SoundRules&, std::string clip, double now);
  void onCue(const Cue&);
  void returnFinishedSources();
  void fadeUnrequestedLoops();
  static Routine<> fadeOutAndStop(Ref<PoolableAudioSource>, uint64_t playNumber, float duration,
                                  bool pitchInsteadOfVolume);

  struct Track {
    std::string clip;              // name of the recording; empty: silence
    data::AudioSourceType type{};  // the music that was asked for
  };
  Track chooseMusicTrack(data::AudioSourceType) const;
  std::string chooseStreetMusic(data::AudioSourceType) const;
  std::string chooseFrenzyMusic(const std::vector<SoundName>& pieces) const;
  AudioSource& musicSourceFor(const std::string& clip);
  Routine<> followTargetMusic();
  Routine<> crossFade(Track to, float duration);
  void updateClimax();

  struct Ambient {
    float minDelay, maxDelay;
    double next;
    bool sounds = false;
  };
  void playDueAmbientSounds();
  float duckingAt(int priority) const;
  float noiseDuckingAt(int priority) const;
  bool isCovered(int priority) const;
  void updateDucking();
  void measureStay();

  void onAdPlaybackStart() { m_ad = AdPlays.hold(); }
  void onAdPlaybackStop() { m_ad.release(); }
  Token m_ad;

  void onPaused(bool away);
  Routine<> pause(bool away);

  Sources m_activePoolableAudioSources;
  // For each type of sound: a number that selects its next recording.
  std::map<data::AudioSourceType, size_t> m_takes;
  std::map<data::AudioGroupType, AudioGroup> m_audioGroups;
  struct Starts {
    double last = -1e9;
    float gap = 0;
    int inRow = 0;
  };
  // For each recording, by its name: when it last started, how many seconds later it may start again, and a
  // count that selects the next variant of the recording.
  std::map<std::string_view, Starts> m_starts;
  // Random numbers for sounds. Using gameRandom() for them would change the course of the fight.
  Random m_chance;

  // Sources of the music, by the name of the recording.
  std::map<std::string, Ref<AudioSource>> m_musicAudioSources;
  data::AudioSourceType m_targetMusic{};
  double m_asked = 0;  // when `m_targetMusic` changed, in unscaled time
  // The music that plays now.
  Track m_track;
  double m_began = 0;  // when it began to play, in unscaled time
  Ref<AudioSource> m_playing;
  static constexpr double shortestPiece = 45;  // seconds that street music plays before it changes by itself
  Ref<AudioSource> m_street;  // the music of the street that played last, and can be silent now
  double m_streetPlayed = 0;  // seconds for which `m_street` has played without a pause
  int m_phrase = 0;           // the phrase of `m_playing` that plays, or will begin within a second
  bool m_melodyEnds = false;  // whether a new melody has begun with it in this frame
  std::string m_lastFrenzyPiece;
  std::string m_place;   // the current kind of district, by the name of its first music
  double m_arrival = 0;  // when the player came to this kind of district, in unscaled time
  double m_stay = 0;     // seconds of street music since then, or since the last change of `m_turn`
  size_t m_turn = 0;     // how many pieces have taken turns during this stay
  bool m_ignoreFadeThisMusicTrack = false;
  std::map<data::AudioSourceType, Ambient> m_ambient;

  AudioMixerSnapshotType m_activeSnapshot{}, m_snapshotPriorToPause{};
};

// Plays a sound if there is an AudioSystem: playSound(data::AudioSourceType::SfxUi_ButtonGeneric)
void playSound(data::AudioSourceType, const PlaybackParameters& = {});
void playSound(data::AudioGroupType, const PlaybackParameters& = {});
}  // namespace PlayerView
