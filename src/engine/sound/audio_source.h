#pragma once
#include "engine/scene/component.h"
#include "engine/sound/mixer.h"

ENUM(RollOff, Logarithmic, Linear)

// How a source sounds. To copy all settings from another source: `source.settings() = other.settings()`.
struct AudioSettings {
  SoundName clip;
  MixerGroup group = MixerGroup::Master;
  float volume = 1;  // 0: silent, 1: full volume
  float pitch = 1;   // 2: an octave higher and twice as fast; 0: the recording stands still
  float pan = 0;     // -1: left, 1: right; only for mono clips, and only if spatialBlend is below 1
  bool loop = false;
  bool mute = false;
  bool playOnEnable = false;
  int priority = 128;  // if too many sources play, those with the highest numbers cannot be heard

  float spatialBlend = 0;  // 0: heard without a direction, 1: heard from the object's position
  RollOff rollOff = RollOff::Logarithmic;
  float minDistance = 1;    // in metres; nearer than this, the sound gets no louder
  float maxDistance = 500;  // in metres; farther than this, the sound gets no quieter

  WORDS(clip, group)
  FIELDS(clip, group, volume, pitch, pan, loop, mute, playOnEnable, priority, spatialBlend, rollOff,
         minDistance, maxDistance)
};

// Plays one recording. The recording also goes on while it cannot be heard.
class AudioSource : public Component, public AudioSettings {
 public:
  // After `delay` seconds, plays from the beginning, or from where it was paused.
  void play(double delay = 0);
  void playFrom(double seconds);
  void pause();
  void stop();

  // Also true during the delay that play() was given.
  bool isPlaying() const { return m_state == State::Playing; }
  double time() const { return m_time; }  // seconds into the clip
  AudioSettings& settings() { return *this; }

  void enabled() override;
  void disabled() override;

  FIELDS_OF(AudioSettings)
  COMPONENT(AudioSource)

 private:
  friend class SoundPlayer;
  void advance(double seconds);

  enum class State { Stopped, Playing, Paused } m_state = State::Stopped;
  double m_time = 0, m_delay = 0;
  uint64_t m_start = 0;  // a different number each time a source begins to play
};

// Sounds are heard from the position of this component's object, such as a camera. The last enabled listener
// counts.
class AudioListener : public Component {
 public:
  void enabled() override;
  void disabled() override;

  FIELDS()
  COMPONENT(AudioListener)

 private:
  Ref<AudioListener> m_before;
};
