#pragma once
#include "core/pools/object_pool.h"
#include "core/root/context.h"
#include "engine/picture/particles/effect.h"

namespace PlayerView {
// An effect that is used again.
class PoolableParticleSystem : public Component {
 public:
  std::string EffectName;  // by which it is pooled
  Ref<SceneObject> FollowTm;
  float ManualDurationTimer = -1;  // seconds until it stops by itself; below 0: it does not

  void play();  // from the start; what would never end by itself, for a moment
  bool isAlive() const;
  void stopAndFadeOutParticles();
};

// Of one effect of content/Effects.
class PoolableParticleSystemProvider : public IInstanceProvider<PoolableParticleSystem> {
 public:
  PoolableParticleSystemProvider(std::string effect, SceneObject& poolParent)
      : m_effect(std::move(effect)), m_poolParent(poolParent) {}

  PoolableParticleSystem& instantiate() override;
  void onReturn(PoolableParticleSystem&) override;
  void onDestroy(PoolableParticleSystem& effect) override { effect.object().destroy(); }

 private:
  const std::string m_effect;
  Ref<SceneObject> m_poolParent;
};

void makeParticleEffectPool(App::Context&);  // a line of PlayerViewContext's plan
}  // namespace PlayerView
