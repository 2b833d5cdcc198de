#include "view/effects/building_destruction_effects.h"

#include <algorithm>
#include <cmath>

#include "core/pools/spawn_pool.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "fight/dungeon/boss_fight.h"
#include "view/audio/fight_sounds.h"

namespace PlayerView {
namespace {
constexpr float wholeTurn = 6.2831853f;
constexpr int openings = 4;
}  // namespace

void BuildingDestructionEffects::UpdateRenderers() {
  m_buildingRenderers = object().findAllWithin<Model>();
  if (m_buildingState != BuildingState::Normal) SetCracksVisible(m_buildingState == BuildingState::Damaged);
}

void BuildingDestructionEffects::SetCracksVisible(bool visible) {
  for (auto& model : m_buildingRenderers) {
    if (model) model->looks.displayCracks = visible ? 1 : 0;
  }
}

// Returns the Animator for dust and rubble. It is taken from a pool at the first hit: most houses need none.
Animator* BuildingDestructionEffects::getOrSpawnRubbleAnimator() {
  if (!m_rig) {
    m_rig = SpawnPool::Instance(scene())->Spawn(
        "Prefabs/Buildings/BuildingDestruction" + std::string(nameOf(size)), object());
    m_rig->setLocalPosition({});
  }
  return m_rig->findHere<Animator>().get();
}

void BuildingDestructionEffects::Hit(float damageShare, float remainingShare, data::DamageType type) {
  if (m_buildingRenderers.empty()) UpdateRenderers();
  SetCracksVisible(true);
  onBuildingHit(int(height), object().position());
  if (type == data::DamageType::Magic) start(m_flash, AnimateFlash());
  if (remainingShare > 0 && !m_shakeAnimation.running()) start(m_shakeAnimation, AnimateShake(damageShare));
  getOrSpawnRubbleAnimator()->setTrigger("Hit");
}

void BuildingDestructionEffects::SetState(BuildingState state, Vector3 struckFrom) {
  if (std::exchange(m_buildingState, state) == state) return;
  if (state == BuildingState::Damaged) {
    onBuildingDamage(int(height), object().position());
    getOrSpawnRubbleAnimator()->setTrigger("Damaged" +
                                           std::to_string(1 + cosmeticRandom().whole(0, openings)));
  } else if (state == BuildingState::Destroyed) {
    onBuildingDestroy(int(height), object().position());
    getOrSpawnRubbleAnimator()->setTrigger(GameLogic::isBossFight() ? "DestroyedBesideBoss" : "Destroyed");
    m_shakeAnimation.stop();
    undoShaking();
    start(m_fall, tiltAndSink(struckFrom));
  }
}

void BuildingDestructionEffects::undoShaking() {
  for (auto& [target, place] : m_atRest) {
    if (!target) continue;
    target->setLocalPosition(place.position);
    target->setLocalRotation(place.rotation);
  }
  m_atRest.clear();
}

void BuildingDestructionEffects::CleanUp() {
  for (auto* routine : {&m_shakeAnimation, &m_flash, &m_fall}) routine->stop();
  undoShaking();
  SetCracksVisible(false);
  m_buildingRenderers.clear();
  m_buildingState = BuildingState::Normal;
  if (m_rig && SpawnPool::Exists()) SpawnPool::Instance(scene())->Despawn(*m_rig);
  m_rig = {};
}

Routine<> BuildingDestructionEffects::AnimateFlash() {
  constexpr float seconds = 0.2f;
  // Strength of the flash, from 0 to 1. It is so weak that the house can still be seen.
  constexpr float strength = 0.12f;
  const auto show = [this](float flash) {
    for (auto& model : m_buildingRenderers) {
      if (model) model->looks.flash = strength * flash;
    }
  };
  for (float passed = 0; passed < seconds; passed += float(clock().delta)) {
    show(1 - passed / seconds);
    co_await nextFrame();
  }
  show(0);
}

// Shakes the house around both horizontal axes, less and less. Harder hits shake it longer and wider.
Routine<> BuildingDestructionEffects::AnimateShake(float damageShare) {
  for (auto& target : ShakeTargets) {
    if (target) m_atRest.push_back({target, target->local()});
  }
  const float strength = std::min(0.25f, damageShare) * 4;
  const float duration = std::lerp(0.75f, 1.5f, strength), amplitude = std::lerp(0.75f, 4.f, strength);
  struct Swing {
    float cycles, offset;
    float at(float share) const {
      return std::sin(share * cycles * wholeTurn + std::clamp(share + offset, 0.f, 1.f));
    }
  };
  const Swing x{cosmeticRandom().between(5, 7) * duration, cosmeticRandom().between(0, 1)};
  const Swing z{cosmeticRandom().between(5, 7) * duration, cosmeticRandom().between(0, 1)};
  for (float passed = 0; passed < duration; passed += float(clock().delta)) {
    const float share = passed / duration, degrees = (1 - share) * amplitude;
    for (auto& [target, place] : m_atRest) {
      if (target)
        target->setLocalRotation(place.rotation *
                                 Quaternion::euler({degrees * x.at(share), 0, degrees * z.at(share)}));
    }
    co_await nextFrame();
  }
  undoShaking();
}

Routine<> BuildingDestructionEffects::tiltAndSink(Vector3 struckFrom) {
  constexpr float depth = 2.5f;
  for (auto& target : ShakeTargets) {
    if (target) m_atRest.push_back({target, target->local()});
  }
  const Vector3 place = object().position();
  const Vector3 away =
      inverse(object().rotation()) * normalised(Vector3{place.x - struckFrom.x, 0, place.z - struckFrom.z});
  const Vector3 axis{away.z, 0, -away.x};
  const float lean = cosmeticRandom().between(12, 25);
  for (float passed = 0; passed < fallSeconds; passed += float(clock().delta)) {
    const float share = passed / float(fallSeconds);
    for (auto& [target, rest] : m_atRest) {
      if (!target) continue;
      target->setLocalPosition(rest.position - Vector3{0, depth * share * share, 0});
      target->setLocalRotation(Quaternion::around(axis, lean * share) * rest.rotation);
    }
    co_await nextFrame();
  }
  undoShaking();
  SetCracksVisible(false);
}
}  // namespace PlayerView
