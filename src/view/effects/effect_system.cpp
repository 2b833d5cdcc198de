#include "view/effects/effect_system.h"

#include <algorithm>

#include "data/looks/assets.h"
#include "engine/scene/scene.h"
#include "logic/characters/character_instance.h"
#include "logic/combat/projectile.h"
#include "view/binder.h"

namespace PlayerView {
namespace {
Vector3 evenly(float size) { return {size, size, size}; }
}  // namespace

void EffectSystem::enabled() {
  auto& combat = GameLogic::combatEvents();
  on(cues().effect, &EffectSystem::onCue);
  on(combat.CharacterDealtDamage, &EffectSystem::onDealtDamage);
  on(combat.ProjectileSpawned, &EffectSystem::onProjectileSpawned);
  on(combat.ProjectileCollided, &EffectSystem::onProjectileCollided);
  on(combat.ProjectilePreDestroy, &EffectSystem::onProjectilePreDestroy);
}

void EffectSystem::disabled() {
  for (auto& effect : m_allParticleSystems) {
    if (effect) giveBack(*effect);
  }
  m_allParticleSystems.clear();
}

void EffectSystem::giveBack(PoolableParticleSystem& effect) {
  Binder::ParticleEffectPool->returnObject(effect, effect.EffectName);
}

Ref<PoolableParticleSystem> EffectSystem::playEffectStatic(Vector3 worldPos, data::EffectType type,
                                                           float startSizeMultiplier, Vector3 forward) {
  const auto& look = data::lookOf(type);
  if (look.effect.empty()) return {};
  const Quaternion turned = forward == Vector3{} ? Quaternion() : Quaternion::looking(forward);
  return playNamed(look.effect, {worldPos, turned, evenly(look.size * startSizeMultiplier)});
}

Ref<PoolableParticleSystem> EffectSystem::playEffectFollow(SceneObject& leader, data::EffectType type,
                                                           float startSizeMultiplier, float manualDuration) {
  const auto effect = playEffectStatic(leader.position(), type, startSizeMultiplier, leader.forward());
  if (!effect) return {};
  effect->FollowTm = leader;
  effect->ManualDurationTimer = manualDuration;
  return effect;
}

void EffectSystem::stopFollowEffect(Ref<PoolableParticleSystem> effect) {
  if (effect) effect->stopAndFadeOutParticles();
}

Ref<PoolableParticleSystem> EffectSystem::playNamed(const std::string& name, const Placement& place) {
  auto& effect = Binder::ParticleEffectPool->getObject(name);
  effect.object().setWorld(place);
  effect.object().setActive(true);
  effect.play();
  m_allParticleSystems.push_back(effect);
  return effect;
}

// Animation graphs and cutscenes name effects as content does. They are as large as who plays them.
void EffectSystem::onCue(const Cue& cue) {
  if (cue.object && cue.object->active()) playNamed(cue.name, cue.object->world());
}

void EffectSystem::lateUpdate() {
  for (auto& effect : m_allParticleSystems) {
    if (!effect) continue;
    if (const auto leader = effect->FollowTm) {
      if (leader->active()) {
        effect->object().setPosition(leader->position());
        effect->object().setRotation(leader->rotation());
      } else {
        effect->stopAndFadeOutParticles();
      }
    }
    if (effect->ManualDurationTimer > 0) {
      effect->ManualDurationTimer -= float(clock().delta);
      if (effect->ManualDurationTimer <= 0) effect->stopAndFadeOutParticles();
    }
    if (!effect->isAlive()) giveBack(*effect);
  }
  std::erase_if(m_allParticleSystems, [](auto& effect) { return !effect || !effect->object().isActive(); });
}

// ---- the fight

// What lands with bare hands. Shots bring their own.
void EffectSystem::onDealtDamage(const GameLogic::DealtDamage& blow) {
  using data::DamageType;
  const bool isMain = blow.damageType == DamageType::Melee;
  if (!blow.target || !(isMain || blow.damageType == DamageType::Cleave)) return;
  const Vector3 middle = blow.target->position() + Vector3{0, 0.6f + blow.target->Radius() * 0.5f, 0};
  const float strength = blow.critted ? 1.5f : isMain ? 1 : 0.6f;
  const float size = blow.source ? std::max(0.6f, blow.source->EvoScale()) : 1;
  playEffectStatic(middle, data::EffectType::MonsterAttackHit, strength * size);
}

namespace {
float sizeOf(const data::ProjectileData& shot) {
  return shot.m_startSizeMultiplier > 0 ? shot.m_startSizeMultiplier : 1;
}
}  // namespace

void EffectSystem::onProjectileSpawned(Ref<GameLogic::Projectile> projectile) {
  const auto& shot = projectile->Data();
  SceneObject& object = projectile->object();
  playEffectFollow(object, shot.m_vfxName, sizeOf(shot));
  playEffectStatic(object.position(), shot.m_vfxSpawnName, sizeOf(shot), object.forward());
}

void EffectSystem::onProjectileCollided(Ref<GameLogic::Projectile> projectile, Ref<Collider>) {
  const auto& shot = projectile->Data();
  playEffectStatic(projectile->object().position(), shot.m_vfxHitName, sizeOf(shot), -projectile->Velocity);
}

// Nothing of it flies on.
void EffectSystem::onProjectilePreDestroy(Ref<GameLogic::Projectile> projectile) {
  for (auto& effect : m_allParticleSystems) {
    if (effect && effect->FollowTm.get() == &projectile->object()) giveBack(*effect);
  }
}
}  // namespace PlayerView
