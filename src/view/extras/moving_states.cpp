#include "view/extras/moving_states.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/motion/animator.h"
#include "engine/picture/cameras/camera.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(RandomCameraPlanePositionProvider)
DEFINE_COMPONENT(PositionAndRotationLag)

namespace {
// Returns the character whose main animation graph this is; null for all other graphs.
Ref<CharacterView> characterAnimatedBy(const Animator& animator) {
  const auto view = animator.object().findHereOrAbove<CharacterView>();
  const bool leads = view && view->Animation && view->Animation->animator() == &animator;
  return leads ? view : nullptr;
}
}  // namespace

Vector3 RandomCameraPlanePositionProvider::GetPosition() {
  const Camera& camera = *Binder::RoomView->RoomCamera->MainCamera;
  const float far = camera.near + distanceToCamera;
  const Vector3 size = camera.toWorld({1, 1, far}) - camera.toWorld({0, 0, far});
  const float aside = std::abs(size.x) / 2, ahead = std::abs(size.y) / 2;
  return camera.object().position() + camera.object().forward() * far +
         Vector3{cosmeticRandom().between(-aside, aside), 0, cosmeticRandom().between(-ahead, ahead)};
}

void TranslationAnimationState::entered(Animator& animator, int) {
  const auto owner = characterAnimatedBy(animator);
  if (!owner) return;
  const auto provider = owner->object().findHere<BasePositionProvider>();
  if (!provider)
    throw std::runtime_error("The character " + owner->object().name +
                             " has a translation animation state and needs a position provider");
  m_startPosition = owner->object().position();
  m_travelDistance = provider->GetPosition() - m_startPosition;
}

void TranslationAnimationState::updated(Animator& animator, int layer) {
  if (const auto owner = characterAnimatedBy(animator)) {
    const float share = translationCurve.at(float(animator.state(layer).progress));
    owner->object().setPosition(m_startPosition + m_travelDistance * share);
  }
}

void ScaleAnimationState::updated(Animator& animator, int layer) {
  if (const auto owner = characterAnimatedBy(animator))
    owner->object().setLocalScale(targetScale * animationCurve.at(float(animator.state(layer).progress)));
}

void SetRenderLayerState::entered(Animator& animator, int) {
  const auto owner = characterAnimatedBy(animator);
  if (!owner || !m_previousLayers.empty()) return;
  for (auto& model : owner->object().findAllWithin<Model>(true)) {
    m_previousLayers.emplace_back(model->object(), model->object().layer);
    model->object().layer = toLayer;
  }
}

void SetRenderLayerState::left(Animator&, int) {
  for (auto& [object, layer] : m_previousLayers) {
    if (object) object->layer = layer;
  }
  m_previousLayers.clear();
}

Vector3 lerpAroundOrigin(Vector3 from, Vector3 to, float share) {
  const float a = length(from), b = length(to);
  if (a < 1e-5f || b < 1e-5f) return lerp(from, to, share);
  const Vector3 way = slerp(Quaternion::looking(from), Quaternion::looking(to), share) * Vector3{0, 0, 1};
  return way * lerp(a, b, share);
}

void PositionAndRotationLag::created() { m_localOffset = object().local().position; }

void PositionAndRotationLag::lateUpdate() {
  const float share = std::min(1.f, Smooth * float(clock().delta));
  const Placement& target = TargetTm->local();
  object().setLocalRotation(slerp(object().local().rotation, target.rotation, share));
  object().setLocalPosition(
      lerpAroundOrigin(object().local().position, target.position + m_localOffset, share));
}
}  // namespace PlayerView
