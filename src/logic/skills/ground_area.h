#pragma once
#include "data/skills/selection.h"
#include "engine/scene/vector.h"

namespace GameLogic {
// An area of the ground as seen from above: a circle, a cone, a rectangle, or everything.
struct GroundArea {
  data::TargetAreaType shape{};
  Vector3 centre, forward{0, 0, 1};
  float radius = 0;             // of a circle or cone
  float degrees = 0;            // the opening of a cone, but see reaches()
  float width = 0, height = 0;  // of a rectangle: across and along its direction

  // Whether something with the radius `size` touches the area there. A cone of 90 degrees reaches 60 degrees
  // to each side.
  bool reaches(Vector3 place, float size = 0) const;
  float reach() const;  // distance from its centre to its farthest point
};

// Returns the area as it lies in the world, for a character that stands at `body` and looks in the direction
// `facing`. `scale` enlarges the area for large characters.
GroundArea groundAreaFor(const data::TargetArea&, const Placement& body, Vector3 facing, float scale);
}  // namespace GameLogic
