/*
 * Works out where a virtual camera stands and how it turns, from its targets and its own last
 * state. Follow and Orbit first place the camera relative to `follow`, then turn it to `lookAt`;
 * Frame keeps the rotation and changes only the position. Smoothing starts from the followed
 * point, distance and rotation of the previous move, unless a jump is due.
 */
#include "engine/picture/cameras/virtual_camera.h"

#include <algorithm>
#include <cmath>

#include "engine/picture/cameras/camera.h"
#include "engine/picture/cameras/target_group.h"

DEFINE_COMPONENT(VirtualCamera)

namespace {
// Returns the share of a distance that is left after `dt` seconds, if 99 % of it is covered in `wholeTime`.
float distanceShareLeft(double dt, float wholeTime) {
  // Shares multiply, so many short frames cover as much as one long one: half of `wholeTime`
  // leaves 0.1, the whole leaves 0.01.
  return wholeTime > 0 ? float(std::pow(0.01, dt / wholeTime)) : 0;
}

Vector3 placeOf(SceneObject& target) {
  if (auto group = target.findHere<TargetGroup>()) group->updatePosition();
  return target.position();
}

// Returns the direction of a screen point: metres to the right and up for each metre ahead. `screen`: 0 to 1,
// from the upper left corner.
Vector2 slopeOf(Vector2 screen, float vertical, float aspect) {
  return {(screen.x - 0.5f) * 2 * vertical * aspect, (0.5f - screen.y) * 2 * vertical};
}

// Returns the rotation that a camera needs so that an object in `direction` appears at a given point of the
// screen. `slope`: the result of slopeOf() for that point.
Quaternion rotationToShowAt(Vector3 direction, Vector2 slope) {
  const float length = std::sqrt(1 + dot(slope, slope));
  const float right = slope.x / length, up = slope.y / length, ahead = 1 / length;
  const float reach = std::hypot(up, ahead);
  // Tilts the ray through the screen point until it is as steep as `direction`, which must have
  // length 1. The clamp covers directions too steep for that point to reach.
  const float pitch = std::asin(std::clamp(direction.y / reach, -1.0f, 1.0f)) - std::atan2(up, ahead);
  const float level = ahead * std::cos(pitch) - up * std::sin(pitch);
  const float yaw = std::atan2(direction.x, direction.z) + std::atan2(right, level);
  return Quaternion::euler({-pitch / degreesToRadians, yaw / degreesToRadians, 0});
}
}  // namespace

void VirtualCamera::moveAndTurn(double dt, float aspect) {
  if (body == CameraBody::Frame) {
    frameTarget(dt, aspect);
  } else {
    // Move first: the turn is measured from the new position.
    followTarget(dt);
    turnToTarget(dt, aspect);
  }
  m_fresh = false;
}

Vector3 VirtualCamera::offsetFromTarget() const {
  if (body != CameraBody::Orbit) {
    constexpr float gained = 0.8f;
    Vector3 place = Quaternion::euler({0, heading, 0}) * offset;
    // With `widest` at 10, a target at x = 8 and a place 5 m beyond it, x stops at 10 and the
    // camera rises by 0.8 * 3 = 2.4 m.
    const float wanted = m_followed.x + place.x, x = std::clamp(wanted, -widest, widest);
    place.x = x - m_followed.x;
    place.y += gained * std::abs(wanted - x);
    return place;
  }
  const float share = std::clamp(rise, 0.0f, 1.0f) * 2;
  const Vector2 ring =
      share < 1 ? lerp(bottomOrbit, middleOrbit, share) : lerp(middleOrbit, topOrbit, share - 1);
  return Quaternion::euler({0, heading, 0}) * Vector3{0, ring.y, -ring.x};
}

void VirtualCamera::followTarget(double dt) {
  if (!follow) return;
  const Vector3 target = placeOf(*follow);
  m_followed = m_fresh ? target : lerp(target, m_followed, distanceShareLeft(dt, followTime));
  object().setPosition(m_followed + offsetFromTarget());
}

void VirtualCamera::turnToTarget(double dt, float aspect) {
  if (!lookAt) return;
  const Vector3 direction = normalised(placeOf(*lookAt) - object().position());
  if (direction == Vector3{}) return;
  const float vertical = std::tan(fieldOfView * degreesToRadians / 2);
  const Quaternion rotation = object().rotation();
  const float ahead = dot(direction, rotation * Vector3{0, 0, 1});
  Vector2 seen = screen;
  // Beside or behind the camera, the target has no usable screen point, so the camera turns
  // straight to `screen`.
  if (!m_fresh && ahead > 0.1f) {
    const Vector2 slope{dot(direction, rotation * Vector3{-1, 0, 0}) / ahead,
                        dot(direction, rotation * Vector3{0, 1, 0}) / ahead};
    const Vector2 now{0.5f + slope.x / (2 * vertical * aspect), 0.5f - slope.y / (2 * vertical)};
    // Only the part outside the dead zone shrinks with time. With a middle of 0.5, a dead zone of
    // 0.2 and a soft zone of 0.8, a target at 0.95 is 0.35 outside; after half of `turnTime` it is
    // at 0.635, and even at first no farther than 0.9.
    const auto kept = [&](float at, float middle, float dead, float soft) {
      const float calm = std::clamp(at, middle - dead / 2, middle + dead / 2);
      return std::clamp(calm + (at - calm) * distanceShareLeft(dt, turnTime), middle - soft / 2,
                        middle + soft / 2);
    };
    seen = {kept(now.x, screen.x, deadZone.x, std::max(softZone.x, deadZone.x)),
            kept(now.y, screen.y, deadZone.y, std::max(softZone.y, deadZone.y))};
  }
  object().setRotation(rotationToShowAt(direction, slopeOf(seen, vertical, aspect)));
}

void VirtualCamera::frameTarget(double dt, float aspect) {
  if (!lookAt) return;
  const Vector3 target = placeOf(*lookAt);
  const auto group = lookAt->findHere<TargetGroup>();
  const float vertical = std::tan(fieldOfView * degreesToRadians / 2);
  // placeOf() has already centred the group, which radius() relies on. With a field of view of 90
  // degrees, a radius of 4 and a fill of 0.8 give 5 m on a wide screen, but 10 m at an aspect of
  // 0.5.
  const float away = std::clamp(
      (group ? group->radius() : 1) / (frameFill * vertical * std::min(aspect, 1.0f)), nearest, farthest);
  const float rest = m_fresh ? 0 : distanceShareLeft(dt, followTime);
  m_followed = lerp(target, m_followed, rest);
  m_away = std::lerp(away, m_away, rest);
  const Vector2 beside = slopeOf(screen, vertical, aspect) * m_away;
  object().setPosition(m_followed - object().rotation() * Vector3{-beside.x, beside.y, m_away});
}

void VirtualCamera::enabled() {
  Listed::enabled();
  jumpInNextMove();
}
