#include "view/effects/poolable_particle_system.h"

#include <algorithm>

#include "core/root/binder.h"
#include "view/binder.h"

namespace PlayerView {
namespace {
constexpr float moment = 0.4f;  // seconds
}

void PoolableParticleSystem::play() {
  object().find<Effect>()->play();
  const auto systems = object().findAllBelow<ParticleSystem>();
  if (std::ranges::any_of(systems, [](auto& system) { return system->loops; })) ManualDurationTimer = moment;
}

bool PoolableParticleSystem::isAlive() const {
  const auto effect = object().find<Effect>();
  return effect && effect->alive();
}

void PoolableParticleSystem::stopAndFadeOutParticles() {
  FollowTm = {};
  ManualDurationTimer = -1;
  if (const auto effect = object().find<Effect>()) effect->stop();
}

PoolableParticleSystem& PoolableParticleSystemProvider::instantiate() {
  SceneObject& object = m_poolParent->addChild("Effect " + m_effect, false);
  auto& effect = object.add<Effect>();
  effect.name = m_effect;
  effect.begins = false;
  auto& pooled = object.add<PoolableParticleSystem>();
  pooled.EffectName = m_effect;
  return pooled;
}

void PoolableParticleSystemProvider::onReturn(PoolableParticleSystem& effect) {
  effect.FollowTm = {};
  effect.ManualDurationTimer = -1;
  effect.object().setActive(false);
}

void makeParticleEffectPool(App::Context& context) {
  using Pool = TypedObjectPool<PoolableParticleSystem, std::string>;
  Binder::ParticleEffectPool = &context.createPersistentPool<Pool>(
      [](const std::string& effect) -> std::unique_ptr<IInstanceProvider<PoolableParticleSystem>> {
        return std::make_unique<PoolableParticleSystemProvider>(effect, *App::Binder::PersistentObjectRootTm);
      },
      1);
}
}  // namespace PlayerView
