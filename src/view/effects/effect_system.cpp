#include "view/effects/effect_system.h"

#include <algorithm>

#include "data/enums/effect_type.h"
#include "data/looks/assets.h"
#include "engine/scene/scene.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "view/binder.h"
#include "view/effects/building_destruction_effects.h"
#include "view/room/room_view.h"

namespace PlayerView {
namespace {
Vector3 uniformScale(float size) { return {size, size, size}; }

bool follows(const PoolableParticleSystem& effect, GameLogic::Fighter character) {
  const SceneObject* leader = effect.FollowTm.get();
  if (!leader) return false;
  if (character->PhysicsBody && leader == &character->PhysicsBody->object()) return true;
  const auto view = Binder::RoomView ? Binder::RoomView->getCharacterViewForCharacter(character) : nullptr;
  return view && leader == &view->object();
}
}  // namespace

void EffectSystem::enabled() {
  on(cueEvents().effect, &EffectSystem::onCue);
  on(GameLogic::gameplayEvents().GameplayEnded, &EffectSystem::onGameplayEnded);
}

void EffectSystem::disabled() {
  for (auto& effect : m_allParticleSystems) {
    if (effect) returnToPool(*effect);
  }
  m_allParticleSystems.clear();
}

void EffectSystem::returnToPool(PoolableParticleSystem& effect) {
  Binder::ParticleEffectPool->returnObject(effect, effect.EffectName);
}

Ref<PoolableParticleSystem> EffectSystem::playEffectStatic(Vector3 worldPos, data::EffectType type,
                                                           float startSizeMultiplier, Vector3 forward) {
  const auto& look = data::lookOf(type);
  if (look.effect.empty()) return {};
  if (look.most > 0 && countPlaying(look.effect) >= look.most) return {};
  const Quaternion turned = forward == Vector3{} ? Quaternion() : Quaternion::looking(forward);
  const auto effect =
      playNamed(look.effect, {worldPos, turned, uniformScale(look.size * startSizeMultiplier)});
  effect->EffectType = type;
  return effect;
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

void EffectSystem::endEffectsFollowing(const SceneObject& leader) {
  for (auto& effect : m_allParticleSystems) {
    if (effect && effect->FollowTm.get() == &leader) returnToPool(*effect);
  }
}

Ref<PoolableParticleSystem> EffectSystem::playNamed(const std::string& name, const Placement& place) {
  auto& effect = Binder::ParticleEffectPool->getObject(name);
  effect.object().setWorld(place);
  effect.object().setActive(true);
  effect.play();
  m_allParticleSystems.push_back(effect);
  return effect;
}

int EffectSystem::countPlaying(const std::string& effect) const {
  return int(std::ranges::count_if(m_allParticleSystems,
                                   [&](auto& other) { return other && other->EffectName == effect; }));
}

// Plays an effect that an animation graph or a cutscene has requested.
void EffectSystem::onCue(const Cue& cue) {
  if (!cue.object || !cue.object->active()) return;
  const auto effect = playNamed(cue.name, cue.object->world());
  if (const auto house = cue.object->findHereOrAbove<BuildingDestructionEffects>())
    effect->setWallColour(house->wallColour);
}

Ref<PoolableParticleSystem> EffectSystem::getFollowParticleSystem(GameLogic::Fighter character,
                                                                  data::EffectType type) const {
  if (!character || type == data::EffectType::NONE) return {};
  const auto found = std::ranges::find_if(m_allParticleSystems, [&](auto& effect) {
    return effect && effect->EffectType == type && follows(*effect, character);
  });
  return found == m_allParticleSystems.end() ? nullptr : *found;
}

void EffectSystem::setFollowParticleSystemsVisibility(GameLogic::Fighter character, bool visible) {
  for (auto& effect : m_allParticleSystems) {
    if (effect && follows(*effect, character))
      effect->setLayer(visible ? Layer::Default : Layer::TransparentFX);
  }
}

void EffectSystem::lateUpdate() {
  for (auto& effect : m_allParticleSystems) {
    if (!effect) continue;
    if (effect->hasLostFollowedObject()) {
      effect->stopAndFadeOutParticles();
    } else if (const auto leader = effect->FollowTm) {
      effect->object().setPosition(leader->position());
      effect->object().setRotation(leader->rotation());
    }
    if (effect->ManualDurationTimer > 0) {
      effect->ManualDurationTimer -= float(clock().delta);
      if (effect->ManualDurationTimer <= 0) effect->stopAndFadeOutParticles();
    }
    if (!effect->isAlive()) returnToPool(*effect);
  }
  std::erase_if(m_allParticleSystems,
                [](auto& effect) { return !effect || !effect->object().isSwitchedOn(); });
}

// Destroys pooled effects that the next run may not need. Those that each run needs, such as shots, stay.
void EffectSystem::onGameplayEnded(Ref<GameLogic::ActiveDungeon> run) {
  if (run->SeamlessTransition) return;
  auto& pool = *Binder::ParticleEffectPool;
  std::erase_if(m_allParticleSystems, [&](auto& effect) {
    return !effect || !pool.InitialCapacityPerType.contains(effect->EffectName);
  });
  pool.destroyPoolsOfUnlistedKinds();
}
}  // namespace PlayerView
