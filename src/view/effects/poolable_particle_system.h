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
// Plays one particle effect of content/Effects. Objects with this component come from a pool.
class PoolableParticleSystem : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;
  static constexpr float PARTICLE_FADE_OUT_DURATION = 0.3f;

  std::string EffectName;         // name of the effect in content/Effects; each name has its own pool
  data::EffectType EffectType{};  // NONE if the effect was started by its name
  Ref<SceneObject> FollowTm;
  float ManualDurationTimer = -1;  // seconds until the effect is stopped; 0 or below: no limit

  // Starts the effect. A looping effect stops after 0.4 seconds, unless ManualDurationTimer is changed after
  // this call.
  void play();
  // Whether the object that the effect followed has been destroyed or switched off.
  bool hasLostFollowedObject();
  bool isAlive() const;
  void SetForceKill() { m_forceKill = true; }  // makes the effect disappear at once
  void stopAndFadeOutParticles();
  // Scales the whole effect. 1: as in content/Effects/effects.txt.
  void setMultipliedStartSize(float multiplier);
  void setColorParameters(Colour);  // replaces the effect's own colours until it returns to the pool
  // Gives the pieces of a house, which have `walls=yes` in content/Effects/effects.txt, the colour of its
  // walls.
  void setWallColour(Colour);
  void setUnscaledTime(bool);  // true: the effect goes on while game time stands still
  void setLayer(Layer);
  void cleanUpForReuse();

 private:
  void lateUpdate() override;
  void tint(ParticleSystem&, Colour);

  struct Original {
    Ref<ParticleSystem> system;
    std::vector<Colour> colour, fade;
  };
  std::vector<Original> m_untinted;
  float m_fadeOutTimer = 0;  // seconds until the effect has faded out; 0: it does not fade
  bool m_follows = false, m_forceKill = false;
};

// Creates pooled objects for one effect of content/Effects.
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

void makeParticleEffectPool(App::Context&);  // called once, by PlayerViewContext
}  // namespace PlayerView
