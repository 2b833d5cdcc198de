#pragma once
#include "engine/scene/component.h"
#include "engine/sound/mixer.h"

ENUM(RollOff, Logarithmic, Linear)

// How a source sounds. One source takes on all settings of another by `source.settings() =
// template.settings()`.
struct AudioSettings {
  SoundName clip;
  MixerGroup group = MixerGroup::Master;
  float volume = 1;  // 0 to 1
  float pitch = 1;   // 2 is an octave up and twice as fast; at 0 it stands still
  float pan = 0;     // -1 left to 1 right, for a mono clip without a place
  bool loop = false;
  bool mute = false;
  bool playOnEnable = false;
  int priority = 128;  // when too many sound at once, those with high numbers are not heard

  float spatialBlend = 0;  // 0: without a place, 1: heard from where it is
  RollOff rollOff = RollOff::Logarithmic;
  float minDistance = 1;    // nearer it gets no louder
  float maxDistance = 500;  // farther it gets no softer

  WORDS(clip, group)
  FIELDS(clip, group, volume, pitch, pan, loop, mute, playOnEnable, priority, spatialBlend, rollOff,
         minDistance, maxDistance)
};

// Plays one recording. It takes its time whether or not anybody hears it.
class AudioSource : public Component, public AudioSettings {
 public:
  void play(double delay = 0);  // from the beginning, or from where it was paused
  void playFrom(double seconds);
  void pause();
  void stop();

  bool isPlaying() const { return m_state == State::Playing; }  // also while it waits for its delay
  double time() const { return m_time; }                        // seconds into the clip
  AudioSettings& settings() { return *this; }

  void enabled() override;
  void disabled() override;

  FIELDS_OF(AudioSettings)
  COMPONENT(AudioSource)

 private:
  friend class Sound;
  void advance(double seconds);

  enum class State { Stopped, Playing, Paused } m_state = State::Stopped;
  double m_time = 0, m_delay = 0;
  uint64_t m_start = 0;  // tells one start from another
};

// The ears. They are on the camera; the last ones that were enabled count, until they are gone.
class AudioListener : public Component {
 public:
  void enabled() override;
  void disabled() override;

  FIELDS()
  COMPONENT(AudioListener)

 private:
  Ref<AudioListener> m_before;
};
