#pragma once
#include "core/pools/object_pool.h"
#include "core/root/context.h"
#include "data/looks/recordings.h"
#include "engine/sound/audio_source.h"

namespace data {
enum class AudioSourceType : int;
}

namespace PlayerView {
// A pooled audio source. After each sound it returns to the pool.
class PoolableAudioSource : public Component {
 public:
  data::AudioSourceType AudioSourceType{};
  Ref<::AudioSource> AudioSource;
  // The clip's row in the table Sounds/sounds; null if there is none.
  const data::Recording* recording = nullptr;
  const data::SoundRules* rules = nullptr;  // the recording's row in Sounds/levels; null if `recording` is
  float OrigVolume = 1;                     // the usual volume, before PlaybackParameters change it
  float ducking = 0;  // decibels by which the sound is softer now, so that a more important one is heard
  float unasked = 0;  // seconds since a looping sound was last requested
  // This number changes when the source returns to the pool. A fade that still runs for the old sound then
  // stops.
  uint64_t play = 0;
};

class PoolableAudioSourceProvider : public IInstanceProvider<PoolableAudioSource> {
 public:
  explicit PoolableAudioSourceProvider(SceneObject& poolParent) : m_poolParent(poolParent) {}

  PoolableAudioSource& instantiate() override;
  void onReturn(PoolableAudioSource&) override;
  void onDestroy(PoolableAudioSource& source) override { source.object().destroy(); }

 private:
  Ref<SceneObject> m_poolParent;
};

void makeAudioSourcePool(App::Context&);  // creates Binder::PersistentAudioSourcePool when the game starts
}  // namespace PlayerView
