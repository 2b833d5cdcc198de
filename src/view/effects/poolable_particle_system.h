#pragma once
#include <vector>

#include "core/pools/object_pool.h"
#include "core/root/context.h"
#include "engine/picture/particles/effect.h"
#include "engine/scene/layers.h"

namespace data {
enum class EffectType : int;
}

namespace PlayerView {
// An effect that is used again.
class PoolableParticleSystem : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;
  static constexpr float PARTICLE_FADE_OUT_DURATION = 0.3f;

  std::string EffectName;         // by which it is pooled
  data::EffectType EffectType{};  // by which it was asked for; NONE if content named it
  Ref<SceneObject> FollowTm;
  float ManualDurationTimer = -1;  // seconds until it stops by itself; below 0: it does not

  void play();        // from the start; what would never end by itself, for a moment
  bool lostLeader();  // it followed somebody who is gone, or out of sight
  bool isAlive() const;
  void SetForceKill() { m_forceKill = true; }  // nothing of it is seen any more
  void stopAndFadeOutParticles();
  void setMultipliedStartSize(float multiplier);  // times the size that content gives it
  void setColorParameters(Colour);                // in place of its own colours, until it is used again
  void setUnscaledTime(bool);                     // it goes on while time stands still
  void setLayer(Layer);
  void cleanUpForReuse();

 private:
  void lateUpdate() override;

  struct Original {
    Ref<ParticleSystem> system;
    std::vector<Colour> colour, fade;
  };
  std::vector<Original> m_untinted;
  float m_fadeOutTimer = 0;  // seconds left
  bool m_follows = false, m_forceKill = false;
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
