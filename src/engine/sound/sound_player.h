#pragma once
#include <memory>
#include <vector>

#include "engine/scene/component.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/mixer.h"
#include "engine/sound/speakers.h"

// Plays all sounds of a scene. Without `speakers` everything runs the same, but in silence.
class SoundPlayer : public Component {
 public:
  static constexpr size_t maxVoices = 32;  // how many sources can be heard at once; others go on silently

  explicit SoundPlayer(const Clock&);

  Mixer mixer;
  std::unique_ptr<Speakers> speakers;
  Ref<AudioListener> listener;

  void update() override;
  void present() override;

 private:
  friend class AudioSource;
  Heard stateForSpeakers(const AudioSource&) const;

  std::vector<AudioSource*> m_sources;  // all enabled sources, in the order in which they were enabled
};

SoundPlayer& soundPlayerOf(Scene&);
