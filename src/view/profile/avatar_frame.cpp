#include "view/profile/avatar_frame.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(AvatarFrameTarget)
DEFINE_COMPONENT(AvatarFrameTargetLerped)
DEFINE_COMPONENT(AvatarFrameCamera)
DEFINE_COMPONENT(AvatarFrameVirtualCam)
DEFINE_COMPONENT(AvatarFrameFreeLook)

Vector3 AvatarFrameTarget::GetTargetPosition() const {
  const Placement& place = object().world();
  return place.position + place.rotation * (m_offset * place.scale);
}

Vector2 AvatarFrameTargetLerped::Bounds() const {
  return lerp(m_targetA->Bounds(), m_targetB->Bounds(), Alpha);
}
Vector3 AvatarFrameTargetLerped::GetTargetPosition() const {
  return lerp(m_targetA->GetTargetPosition(), m_targetB->GetTargetPosition(), Alpha);
}

AAvatarFrame::Framing AAvatarFrame::CalculateFramingAndOffset(float fovY, float aspect) const {
  const Rect part = rectInViewport(*m_frame);
  if (part.width <= 0 || part.height <= 0) return {};
  const float up = std::tan(fovY * degreesToRadians / 2), aside = up * aspect;
  const Vector2 size = Target->Bounds(), centre = part.centre();
  const float distance = std::max(size.x / part.width * 0.5f / aside, size.y / part.height * 0.5f / up);
  return {.screen = {centre.x, 1 - centre.y},
          .distance = distance,
          .offset = {(2 * centre.x - 1) * distance * aside, (2 * centre.y - 1) * distance * up}};
}

void AvatarFrameCamera::lateUpdate() {
  if (Target && m_frame)
    m_camera->moveToFill(rectInViewport(*m_frame), Target->GetTargetPosition(), Target->Bounds(),
                         m_targetRotation);
}

namespace {
float cameraAspect() {
  return Camera::enabledInOrder().empty() ? 0.5f : Camera::enabledInOrder().front()->aspect();
}
}  // namespace

void AvatarFrameVirtualCam::lateUpdate() {
  if (!Target || !m_frame) return;
  const Framing framing = CalculateFramingAndOffset(m_virtualCamera->fieldOfView, cameraAspect());
  const Quaternion turned = Quaternion::euler({m_targetRotation.x, m_targetRotation.y, 0});
  const Vector3 back = turned * Vector3{0, 0, -1};
  const Vector3 right = cross(back, {0, 1, 0}), up = cross(right, back);
  m_virtualCamera->screen = framing.screen;
  m_virtualCamera->offset = back * framing.distance - right * framing.offset.x - up * framing.offset.y;
}

void AvatarFrameFreeLook::lateUpdate() {
  if (!Target || !m_frame) return;
  const Framing framing = CalculateFramingAndOffset(m_freeLookCamera->fieldOfView, cameraAspect());
  // The camera looks past the target by this angle, in degrees, so that the target appears in the middle of
  // `m_frame`.
  const float angle =
      framing.distance > 0 ? std::atan(framing.offset.x / framing.distance) / degreesToRadians : 0;
  m_freeLookCamera->screen = framing.screen;
  m_freeLookCamera->heading -= angle - std::exchange(m_angle, angle);
}
}  // namespace PlayerView
