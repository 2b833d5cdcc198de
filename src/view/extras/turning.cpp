#include "view/extras/turning.h"

#include <cmath>

#include "engine/picture/world_sprite.h"
#include "engine/screens/sprite_resources.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(Billboard)
DEFINE_COMPONENT(BeamBillboard)
DEFINE_COMPONENT(LookAt)
DEFINE_COMPONENT(Cyclorama)
DEFINE_COMPONENT(CameraShake)
DEFINE_COMPONENT(CameraBackdrop)
DEFINE_COMPONENT(CameraOrtographicSizeScaler)

namespace {
Ref<::Camera> fightCamera() {
  return Binder::RoomView && Binder::RoomView->RoomCamera ? Binder::RoomView->RoomCamera->MainCamera
                                                          : nullptr;
}

void lookAlong(SceneObject& object, Vector3 way) {
  if (way != Vector3{}) object.setRotation(Quaternion::looking(way));
}
}  // namespace

void Billboard::lateUpdate() {
  if (!ManualUpdate) turn();
}

void Billboard::turn() {
  if (!Camera) Camera = fightCamera();
  if (!Camera) return;
  const Vector3 way = Camera->object().position() - object().position();
  lookAlong(object(), Reversed ? -way : way);
}

void BeamBillboard::lateUpdate() {
  if (!m_camera) m_camera = fightCamera();
  if (!m_camera || !m_billboard) return;
  const Vector3 beam = object().forward();
  const Vector3 seen = normalised(m_billboard->position() - m_camera->object().position());
  // Leave the beam as it is if it points straight at the camera: no turn around its own axis would show more
  // of it.
  if (std::abs(dot(beam, seen)) >= 0.9999f) return;
  m_billboard->setRotation(Quaternion::looking(cross(normalised(cross(beam, seen)), beam), beam));
}

void LookAt::lateUpdate() {
  if (m_target) lookAlong(object(), m_target->position() - object().position());
}

void Cyclorama::lateUpdate() {
  if (!m_cameraTransform) return;
  const Vector3 camera = m_cameraTransform->position();
  object().setPosition({camera.x, object().position().y, camera.z});
}

void CameraBackdrop::enabled() {
  if (!m_child) {
    m_child = object().parent()->addChild("BackdropSprite");
    auto& picture = m_child->add<WorldSprite>();
    picture.sprite = BackdropSprite;
    if (const auto cut = SpriteResources::getSprite(BackdropSprite))
      picture.size = {cut->size.x / cut->size.y, 1};
  }
  m_child->setActive(true);
  reset();
}

void CameraBackdrop::disabled() {
  if (m_child) m_child->setActive(false);
}
void CameraBackdrop::destroyed() {
  if (m_child) m_child->destroy();
}

void CameraBackdrop::reset() {
  m_prevFrameLocalPosition = object().local().position;
  m_parallaxOffset = {};
  m_rotation = object().rotation();
  lateUpdate();
}

void CameraBackdrop::lateUpdate() {
  if (!m_child) return;
  const Vector3 place = object().local().position, step = place - m_prevFrameLocalPosition;
  m_prevFrameLocalPosition = place;
  m_parallaxOffset -= Vector2{step.x, step.z} * ParallaxFactor;
  m_child->setLocalScale({BackdropScale, BackdropScale, BackdropScale});
  m_child->setRotation(m_rotation);
  m_child->setPosition(
      object().world().toParent({m_parallaxOffset.x, m_parallaxOffset.y, DistanceFromCamera}));
}

void CameraShake::ShakeCamera() {
  if (CamerShakeAnimator) CamerShakeAnimator->setTrigger("CameraShakeTrigger");
}

void CameraOrtographicSizeScaler::update() {
  if (const auto camera = object().findHere<::Camera>())
    camera->orthographicSize = RefenceAspectRatio * ReferenceOrtographicSize / camera->aspect();
}
}  // namespace PlayerView
