#include "view/effects/poolable_particle_system.h"

#include <algorithm>

#include "core/root/binder.h"
#include "data/config/object_pools.h"
#include "data/enums/growing.h"
#include "data/looks/assets.h"
#include "engine/scene/scene.h"
#include "view/binder.h"

namespace PlayerView {
namespace {
// Seconds until a looping effect stops. For another duration, set ManualDurationTimer after play().
constexpr float moment = 0.4f;
}  // namespace

void PoolableParticleSystem::play() {
  object().findHere<Effect>()->play();
  const auto systems = object().findAllWithin<ParticleSystem>();
  if (std::ranges::any_of(systems, [](auto& system) { return system->loops; })) ManualDurationTimer = moment;
}

bool PoolableParticleSystem::hasLostFollowedObject() {
  m_follows |= bool(FollowTm);
  return m_follows && (!FollowTm || !FollowTm->active());
}

bool PoolableParticleSystem::isAlive() const {
  const auto effect = object().findHere<Effect>();
  return !m_forceKill && effect && effect->alive();
}

void PoolableParticleSystem::stopAndFadeOutParticles() {
  FollowTm = {};
  m_follows = false;
  ManualDurationTimer = -1;
  m_fadeOutTimer = PARTICLE_FADE_OUT_DURATION;
  if (const auto effect = object().findHere<Effect>()) effect->stop();
}

// Fades out the remaining particles of a stopped effect.
void PoolableParticleSystem::lateUpdate() {
  if (m_fadeOutTimer <= 0) return;
  m_fadeOutTimer = std::max(0.f, m_fadeOutTimer - float(clock().delta));
  const float left = m_fadeOutTimer / PARTICLE_FADE_OUT_DURATION;
  for (auto& system : object().findAllWithin<ParticleSystem>()) {
    for (Particle& particle : system->particles) particle.colour.a *= left;
  }
}

void PoolableParticleSystem::setMultipliedStartSize(float multiplier) {
  object().setLocalScale({multiplier, multiplier, multiplier});
}

void PoolableParticleSystem::setColorParameters(Colour colour) {
  for (auto& system : object().findAllWithin<ParticleSystem>()) tint(*system, colour);
}

void PoolableParticleSystem::setWallColour(Colour colour) {
  for (auto& system : object().findAllWithin<ParticleSystem>()) {
    if (system->shower.walls) tint(*system, colour);
  }
}

void PoolableParticleSystem::tint(ParticleSystem& system, Colour colour) {
  if (!std::ranges::count(m_untinted, &system, [](auto& original) { return original.system.get(); }))
    m_untinted.push_back({system, system.shower.colour, system.shower.fade});
  system.shower.colour = {colour};
  system.shower.fade.clear();
  for (Particle& particle : system.particles) particle.colour = colour;  // play() has already emitted a burst
}

void PoolableParticleSystem::setUnscaledTime(bool unscaled) {
  for (auto& system : object().findAllWithin<ParticleSystem>())
    system->runsOn = unscaled ? RunsOn::RealTime : RunsOn::GameTime;
}

void PoolableParticleSystem::setLayer(Layer layer) {
  object().layer = layer;
  for (auto& system : object().findAllWithin<ParticleSystem>()) system->object().layer = layer;
}

void PoolableParticleSystem::cleanUpForReuse() {
  for (auto& [system, colour, fade] : m_untinted) {
    if (!system) continue;
    system->shower.colour = colour;
    system->shower.fade = fade;
  }
  m_untinted.clear();
  for (auto& system : object().findAllWithin<ParticleSystem>()) {
    system->stop();
    system->clear();
  }
  setUnscaledTime(false);
  setLayer(Layer::Default);
  setMultipliedStartSize(1);
  FollowTm = {};
  ManualDurationTimer = -1;
  m_fadeOutTimer = 0;
  m_follows = m_forceKill = false;
  EffectType = {};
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
  effect.cleanUpForReuse();
  effect.object().setActive(false);
}

void makeParticleEffectPool(App::Context& context) {
  using Pool = TypedObjectPool<PoolableParticleSystem, std::string>;
  constexpr int atOnce = 4;
  auto& pool = context.createPersistentPool<Pool>(
      [](const std::string& effect) -> std::unique_ptr<IInstanceProvider<PoolableParticleSystem>> {
        return std::make_unique<PoolableParticleSystemProvider>(effect, *App::Binder::PersistentObjectRootTm);
      },
      atOnce, ObjectPoolExpansionMethod::FIXED);
  for (auto& [name, value] : namesOf(data::EffectType{})) {
    const auto type = data::EffectType(value);
    const int count = App::ConfigObjectPools::PERSISTENT_PARTICLE_EFFECTS(type);
    if (count > 0) pool.InitialCapacityPerType[data::lookOf(type).effect] = count;
  }
  Binder::ParticleEffectPool = &pool;
}
}  // namespace PlayerView
