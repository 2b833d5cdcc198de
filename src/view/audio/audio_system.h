#pragma once
#include <map>
#include <optional>
#include <vector>

#include "engine/motion/timed_line.h"
#include "engine/system/random.h"
#include "view/audio/poolable_audio_source.h"

namespace PlayerView {
// How a sound is played; with nothing set, as it was recorded.
struct PlaybackParameters {
  float DelayMin = 0, DelayMax = 0;  // seconds
  float PitchMin = 0, PitchMax = 0;  // 0: as recorded
  float VolumeMultiplier = 1;
  std::optional<Vector3> FixedWorldPt = {};  // heard from there
};

// Plays the game's sounds by their types, and its music.
class AudioSystem : public Component {
 public:
  static constexpr int MAX_SAME_AUDIO_SOURCE_PLAYING_SIMULTANEOUSLY = 24;  // more are dropped
  static constexpr float FADE_DURATION_AGGRESSIVE = 0.5f;                  // from one music to the next

  void playSfx(data::AudioSourceType, const PlaybackParameters& = {});
  void playSfxGrp(data::AudioGroupType, const PlaybackParameters& = {});  // each time the next of the group
  int numberOfSfxAudioSourcePlaying(data::AudioSourceType) const;

  void playMusic(data::AudioSourceType);  // in place of what plays now; UNSPECIFIED: none

 private:
  void created() override;
  void enabled() override;
  void disabled() override;
  void update() override;
  PoolableAudioSource& take(data::AudioSourceType, std::string clip, const PlaybackParameters&);
  void onCue(const Cue&);
  void reclaim();
  void fadeMusic();

  std::vector<Ref<PoolableAudioSource>> m_activePoolableAudioSources;
  std::map<data::AudioSourceType, size_t> m_takes;    // how many of its recordings have been played
  std::map<data::AudioGroupType, size_t> m_astIndex;  // and of a group's sounds
  Random m_chance;                                    // its own: what is heard changes nothing in the fight

  Ref<AudioSource> m_music, m_lastMusic;  // the second one fades away
  data::AudioSourceType m_targetMusic{};
};

// For whoever is not sure that anybody listens: sound(data::AudioSourceType::SfxUi_ButtonGeneric)
void sound(data::AudioSourceType, const PlaybackParameters& = {});
void sound(data::AudioGroupType, const PlaybackParameters& = {});
}  // namespace PlayerView
