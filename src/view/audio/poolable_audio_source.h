#pragma once
#include "core/pools/object_pool.h"
#include "core/root/context.h"
#include "data/looks/recordings.h"
#include "engine/sound/audio_source.h"

namespace data {
enum class AudioSourceType : int;
}

namespace PlayerView {
// A source that is used again, each time for another sound.
class PoolableAudioSource : public Component {
 public:
  data::AudioSourceType AudioSourceType{};
  Ref<::AudioSource> AudioSource;
  const data::Recording* recording = nullptr;  // none: nothing is known of it
  float OrigVolume = 1;                        // of this recording, before anybody asked for more or less
  float unasked = 0;                           // seconds since somebody wanted it to go on
  uint64_t play = 0;                           // tells one use from the next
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

void makeAudioSourcePool(App::Context&);  // a line of PlayerViewContext's plan
}  // namespace PlayerView
