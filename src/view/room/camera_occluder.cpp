#include "view/room/camera_occluder.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene.h"
#include "platform/device/performance.h"
#include "view/characters/character_view.h"

namespace PlayerView {
DEFINE_COMPONENT(CameraOccluder)

bool CameraOccluder::canDrawTransparent() {
  return platform::performance().DevicePerformanceLevel() >= platform::PerformanceLevel::High;
}

void CameraOccluder::created() {
  if (object().findHere<CharacterView>()) return;  // ClearSight knows where characters are
  Bounds all;
  for (auto& model : object().findAllWithin<Model>(true)) all.include(model->worldBoundsAtRest());
  SceneObject& child = object().addChild(object().name + "-OcclusionCollider", false);
  child.layer = Layer::CameraOccluders;
  child.tag = Tags::CAMERA_OCCLUDER;
  child.setWorld({object().position(), {}, {1, 1, 1}});
  m_collider = child.add<Collider>();
  m_collider->centre = all.centre() - object().position();
  m_collider->size = all.size() * COLLIDER_SCALE_FACTOR;
  child.setActive(true);
}

void CameraOccluder::enabled() {
  if (m_collider) m_collider->setEnabled(true);
  setTransparent(false);
}
void CameraOccluder::disabled() {
  if (m_collider) m_collider->setEnabled(false);
  IsBeforeMonster = false;
  setTransparent(false);
}

void CameraOccluder::setTransparent(bool transparent) {
  m_animationRoutine.stop();
  m_queued.reset();
  toggleTransparentMaterials(transparent);
  setAlpha(transparent ? transparentAlpha() : 1);
}

// Whether this is a character that a cutscene hides. Then its models must stay off, also when it stops being
// transparent.
bool CameraOccluder::isHiddenCharacter() const {
  const auto view = object().findHere<CharacterView>();
  return view && !view->IsVisible;
}

void CameraOccluder::toggleTransparentMaterials(bool on) {
  if (on == !m_dresses.empty()) return;
  for (auto& dress : m_dresses) {
    if (!dress.model) continue;
    dress.model->material = dress.own;
    dress.model->setEnabled(!isHiddenCharacter());
  }
  m_dresses.clear();
  if (!on) return;
  for (auto& model : object().findAllWithin<Model>(true)) {
    // Leave out an object that falls from the roof of this house: its own CameraOccluder hides and shows that
    // object.
    if (model->object().findHereOrAbove<CameraOccluder>().get() != this) continue;
    const auto glass = std::make_shared<Material>(model->material ? *model->material : Material());
    glass->shader = Shader::SeeThrough;
    m_dresses.push_back({model, model->material, glass});
    model->material = glass;
  }
}

void CameraOccluder::setAlpha(float alpha) {
  Alpha = alpha;
  for (auto& dress : m_dresses) {
    dress.transparent->tint.a = alpha;
    if (dress.model) dress.model->setEnabled(alpha > 0 && !isHiddenCharacter());
  }
}

RoutineHandle CameraOccluder::animateToTransparent(float duration, Easing::Function ease, float delay) {
  return startOrQueueFade({transparentAlpha(), duration, ease, delay});
}
RoutineHandle CameraOccluder::animateToOpaque(float duration, Easing::Function ease, float delay) {
  return startOrQueueFade({1, duration, ease, delay});
}

RoutineHandle CameraOccluder::startOrQueueFade(const QueueEntry& wish) {
  if (!isEnabled()) return {};
  if (IsAnimating()) {
    m_queued = wish;
    return {};
  }
  start(m_animationRoutine, runFadeThenLatestQueued(wish));
  return m_animationRoutine;
}

Routine<> CameraOccluder::runFadeThenLatestQueued(QueueEntry wish) {
  co_await runFade(wish);
  while (m_queued) co_await runFade(*std::exchange(m_queued, {}));
}

Routine<> CameraOccluder::runFade(QueueEntry wish) {
  if (wish.Delay > 0) co_await unscaledSeconds(wish.Delay);
  toggleTransparentMaterials(true);
  const float from = Alpha;
  for (float passed = 0; passed < wish.Duration; passed += float(clock().unscaledDelta)) {
    setAlpha(std::lerp(from, wish.TargetAlpha, Easing::Apply(passed / wish.Duration, wish.Easing)));
    co_await nextFrame();
  }
  setAlpha(wish.TargetAlpha);
  if (IsOpaque()) toggleTransparentMaterials(false);
}
}  // namespace PlayerView
