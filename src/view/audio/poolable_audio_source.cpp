#include "view/audio/poolable_audio_source.h"

#include "core/root/binder.h"
#include "view/binder.h"

namespace PlayerView {
PoolableAudioSource& PoolableAudioSourceProvider::instantiate() {
  SceneObject& object = m_poolParent->addChild("Free Audio Source", false);
  auto& pooled = object.add<PoolableAudioSource>();
  pooled.AudioSource = object.add<AudioSource>();
  return pooled;
}

void PoolableAudioSourceProvider::onReturn(PoolableAudioSource& source) {
  source.AudioSource->stop();
  source.AudioSource->settings() = {};
  source.AudioSourceType = {};
  source.recording = nullptr;
  source.rules = nullptr;
  source.ducking = 0;
  source.unasked = 0;
  // A fade ends when this number changes: a fade of the old sound must not change the next sound.
  ++source.play;
  source.object().setActive(false);
}

void makeAudioSourcePool(App::Context& context) {
  Binder::PersistentAudioSourcePool = &context.createPersistentPool<AudioTypedObjectPool>(
      std::make_unique<PoolableAudioSourceProvider>(*App::Binder::PersistentObjectRootTm), 8,
      ObjectPoolExpansionMethod::DOUBLE);
}
}  // namespace PlayerView
