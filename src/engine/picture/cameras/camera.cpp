#include "engine/picture/cameras/camera.h"

#include <algorithm>
#include <cmath>

#include "engine/device/screen.h"

DEFINE_COMPONENT(Camera)

float verticalFromHorizontal(float degrees, float aspect) {
  return 2 * std::atan(std::tan(degrees * degreesToRadians / 2) / aspect) / degreesToRadians;
}

const std::vector<Camera*>& Camera::enabledInOrder() {
  std::ranges::stable_sort(list(), {}, &Camera::order);
  return list();
}

float Camera::aspect() const {
  return float(screen().width) * viewport.width / std::max(float(screen().height) * viewport.height, 1.0f);
}

float Camera::verticalFieldOfView() const {
  return horizontal ? verticalFromHorizontal(fieldOfView, aspect()) : fieldOfView;
}

// The camera looks along its z axis, and y points up. In a right-handed system, x then points to the left.
Vector3 Camera::right() const { return object().rotation() * Vector3{-1, 0, 0}; }
Vector3 Camera::up() const { return object().rotation() * Vector3{0, 1, 0}; }

Vector3 Camera::toViewport(Vector3 world) const {
  const Vector3 seen = world - object().position();
  const float depth = dot(seen, object().forward());
  const float half = orthographicSize > 0 ? orthographicSize
                                          : std::max(std::abs(depth), 1e-4f) *
                                                std::tan(verticalFieldOfView() * degreesToRadians / 2);
  return {0.5f + dot(seen, right()) / (half * aspect()) / 2, 0.5f + dot(seen, up()) / half / 2, depth};
}

Vector3 Camera::toWorld(Vector3 inViewport) const {
  const float half = orthographicSize > 0
                         ? orthographicSize
                         : inViewport.z * std::tan(verticalFieldOfView() * degreesToRadians / 2);
  return object().position() + object().forward() * inViewport.z +
         right() * ((inViewport.x - 0.5f) * 2 * half * aspect()) + up() * ((inViewport.y - 0.5f) * 2 * half);
}

bool Camera::sees(Vector3 centre, float radius) const {
  const Vector3 seen = centre - object().position();
  const float depth = dot(seen, object().forward());
  if (depth < near - radius || depth > far + radius) return false;
  const float sideways = std::abs(dot(seen, right())), upwards = std::abs(dot(seen, up()));
  if (orthographicSize > 0)
    return upwards <= orthographicSize + radius && sideways <= orthographicSize * aspect() + radius;
  // Whether the sphere is in view in one direction: sideways or upwards. `away`: metres from the middle of
  // the view to the sphere's centre; `slope`: half the size of the view at a distance of 1 m.
  const auto inside = [&](float away, float slope) {
    return away - depth * slope <= radius * std::sqrt(1 + slope * slope);
  };
  const float slope = std::tan(verticalFieldOfView() * degreesToRadians / 2);
  return inside(upwards, slope) && inside(sideways, slope * aspect());
}

bool Camera::seesShadow(Vector3 centre, float radius, Vector3 sunWay) const {
  // The loop below checks a row of spheres in place of the shadow. This factor enlarges the spheres, so that
  // together they cover the whole shadow.
  constexpr float overlap = 1.12f;
  // How many metres the shadow can reach along the sunlight, until it meets the ground.
  const float length = (std::max(centre.y, radius) + radius) / std::max(-sunWay.y, 0.1f);
  const float step = std::max(radius, 1.0f);
  for (float along = 0; along < length + step; along += step) {
    if (sees(centre + sunWay * along, step * overlap)) return true;
  }
  return false;
}

void Camera::moveToFill(const Rect& part, Vector3 middle, Vector2 size, Quaternion rotation) {
  object().setRotation(rotation);
  object().setPosition(middle);
  if (part.width <= 0 || part.height <= 0) return;
  const float slope = std::tan(verticalFieldOfView() * degreesToRadians / 2);
  const float away =
      std::max(size.x / part.width / (2 * slope * aspect()), size.y / part.height / (2 * slope));
  const Vector2 centre = part.centre();
  object().setPosition(middle * 2 - toWorld({centre.x, centre.y, away}));
}
