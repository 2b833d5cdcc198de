#include "fight/skills/ground_area.h"

#include <cmath>

namespace GameLogic {
bool GroundArea::reaches(Vector3 place, float size) const {
  const Vector3 way{place.x - centre.x, 0, place.z - centre.z};
  const float along = dot(way, forward), across = dot(way, cross({0, 1, 0}, forward));
  switch (shape) {
    case data::TargetAreaType::Global: return true;
    case data::TargetAreaType::Rect: return std::abs(along) <= height / 2 && std::abs(across) <= width / 2;
    case data::TargetAreaType::Cone:
      return length(way) <= radius + size && spread >= 180 * (1 - dot(normalised(way), forward));
    default: return length(way) <= radius + size;
  }
}

float GroundArea::reach() const {
  switch (shape) {
    case data::TargetAreaType::Global: return 1000;
    case data::TargetAreaType::Rect: return std::hypot(width, height) / 2;
    default: return radius;
  }
}

GroundArea groundAreaFor(const data::TargetArea& area, const Placement& body, Vector3 facing, float scale) {
  const Vector3 ahead = normalised(Vector3{facing.x, 0, facing.z});
  return {.shape = area.area,
          .centre = body.position + body.rotation * (area.position * scale),
          .forward = Quaternion::around({0, 1, 0}, area.rotation) *
                     (ahead == Vector3{} ? body.rotation * Vector3{0, 0, 1} : ahead),
          .radius = area.radius * scale,
          .spread = area.degrees,
          .width = area.width * scale,
          .height = area.height * scale};
}
}  // namespace GameLogic
