#include "view/extras/camera_modes.h"

#include <algorithm>

#include "data/config/camera.h"
#include "data/enums/skill_type.h"
#include "engine/scene/scene.h"
#include "engine/space/space.h"
#include "fight/characters/physics_body.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(FollowCameraMode)
DEFINE_COMPONENT(ZoomInOutCameraMode)
DEFINE_COMPONENT(TargetEnemyCameraMode)
DEFINE_COMPONENT(BehindCameraMode)
DEFINE_COMPONENT(PredictiveCameraMode)
DEFINE_COMPONENT(Ultimate1CameraMode)

using namespace App::ConfigCamera;

namespace {
constexpr Vector3 up{0, 1, 0};

Vector3 averaged(Vector3 newest, Vector3 average, float weight) {
  return newest * weight + average * (1 - weight);
}
}  // namespace

void ICameraMode::lateUpdate() {
  if (AutomaticUpdate) advance(float(clock().delta));
}

void ICameraMode::advance(float seconds) {
  if (m_target && m_target->PhysicsBody && m_target->PhysicsBody->capsule->isEnabled()) follow(seconds);
}

void ICameraMode::glide(Vector3 to, float share) {
  object().setPosition(lerp(object().position(), to, std::clamp(share, 0.f, 1.f)));
}

bool ICameraMode::isTargetWhirling() const {
  return m_target->IsExecutingSkill &&
         std::ranges::count(m_target->ActiveSkillTypes, data::SkillType::Whirlwind);
}

// ---- The mode Follow

void FollowCameraMode::setTarget(GameLogic::Fighter target) {
  ICameraMode::setTarget(target);
  m_relCameraPosMag = std::max(length(offset()) - 0.5f, 0.f);
}

bool FollowCameraMode::viewingPosCheck(Vector3 from) {
  const Vector3 way = getTarget()->position() - from;
  const auto hit = spaceOf(scene()).ray(from, normalised(way), m_relCameraPosMag);
  const bool isClear = !hit || &hit->collider->object() == &getTarget()->PhysicsBody->object();
  if (isClear) m_newPos = from;
  return isClear;
}

void FollowCameraMode::follow(float seconds) {
  const Vector3 target = getTarget()->position();
  const Vector3 desired = target + offset(), overhead = target + up * m_relCameraPosMag;
  if (ViewingPointCheckEnabled) {
    for (float higher = 0; higher <= 1 && !viewingPosCheck(lerp(desired, overhead, higher));) higher += 0.25f;
  } else {
    m_newPos = desired;
  }
  glide(m_newPos, FollowSpeed * seconds);
  const Vector3 way = target - object().position();
  if (LookAtEnabled && way != Vector3{})
    object().setRotation(
        slerp(object().rotation(), Quaternion::looking(way), std::min(1.f, FollowSpeed * seconds)));
}

// ---- Other camera modes that follow a character

void ZoomInOutCameraMode::setTarget(GameLogic::Fighter target) {
  ICameraMode::setTarget(target);
  m_cumulativeMovement = 0;
}

void ZoomInOutCameraMode::follow(float seconds) {
  glide(getTarget()->position() + offset(), CAMERA_FOLLOW_SPEED * seconds);
  m_velocityMovingAverage = averaged(getTarget()->Velocity, m_velocityMovingAverage, 0.5f);
  const float speed = length(m_velocityMovingAverage);
  m_cumulativeMovement =
      speed > 1 ? std::min(m_cumulativeMovement + speed * CAMERA_ZOOM_OUT_SENSITIVITY * seconds,
                           CAMERA_ZOOM_MAX_DIST)
                : std::max(m_cumulativeMovement * (1 - CAMERA_ZOOM_IN_SENSITIVITY * seconds), 0.f);
  glide(object().position() + Vector3{0, m_cumulativeMovement, -m_cumulativeMovement}, seconds * 0.1f);
}

void TargetEnemyCameraMode::follow(float seconds) {
  const auto enemy = getTarget()->TargetCharacter;
  glide((enemy ? enemy : getTarget())->position() + offset(), CAMERA_TARGET_ENEMY_FOLLOW_SPEED * seconds);
}

void BehindCameraMode::follow(float seconds) {
  const SceneObject& body = getTarget()->PhysicsBody->object();
  if (!isTargetWhirling())
    m_facingMovingAverage = averaged(body.forward(), m_facingMovingAverage, CAMERA_BEHIND_SENSITIVITY);
  glide(body.position() + up * CAMERA_BEHIND_OFFSET_Y -
            normalised(m_facingMovingAverage) * CAMERA_BEHIND_OFFSET_Z,
        CAMERA_BEHIND_FOLLOW_SPEED * seconds);
  const Vector3 way = body.position() - object().position();
  if (way != Vector3{}) object().setRotation(Quaternion::looking(way));
}

void PredictiveCameraMode::follow(float seconds) {
  if (!isTargetWhirling())
    m_facingMovingAverage =
        averaged(getTarget()->Facing, m_facingMovingAverage, CAMERA_PREDICTIVE_SENSITIVITY);
  const bool runs = length(getTarget()->Velocity) > 2;
  glide(getTarget()->position() + offset() +
            normalised(m_facingMovingAverage) * CAMERA_PREDICTIVE_DISTANCE_FACTOR,
        (runs ? CAMERA_PREDICTIVE_RUN_SMOOTHING : CAMERA_PREDICTIVE_STATIONARY_SMOOTHING) * seconds);
}

void Ultimate1CameraMode::setTarget(GameLogic::Fighter target) {
  ICameraMode::setTarget(target);
  m_velocityMovingAverage = m_facingMovingAverage = {};
}

void Ultimate1CameraMode::follow(float seconds) {
  const auto view = Binder::RoomView ? Binder::RoomView->getCharacterViewForCharacter(getTarget()) : nullptr;
  if (!view) return;
  m_velocityMovingAverage = averaged(getTarget()->Velocity, m_velocityMovingAverage, 0.5f);
  const float weight = length(m_velocityMovingAverage) > 1 ? CAMERA_ULTIMATE1_RUNNING_SENSITIVITY
                                                           : CAMERA_ULTIMATE1_STATIONARY_SENSITIVITY;
  if (!isTargetWhirling())
    m_facingMovingAverage = averaged(view->object().forward(), m_facingMovingAverage, weight);
  const Vector3 place = view->object().position();
  glide(Vector3{place.x, 0, place.z} + offset() + m_facingMovingAverage * CAMERA_ULTIMATE1_DISTANCE_FACTOR,
        CAMERA_ULTIMATE1_FOLLOW_SPEED * seconds);
}
}  // namespace PlayerView
