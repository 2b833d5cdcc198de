#pragma once
#include "data/skills/selection.h"
#include "engine/scene/vector.h"

namespace GameLogic {
// An area of the ground: a circle, a cone, a rectangle or everything.
struct GroundArea {
  data::TargetAreaType shape{};
  Vector3 centre, forward{0, 0, 1};
  float radius = 0;  // for a circle or a cone
  // Width of a cone as 180 * (1 - cos(half its angle)): 180 is half a circle, 90 is 120 degrees.
  float degrees = 0;
  float width = 0, height = 0;  // for a rectangle: its size across and along `forward`

  // Whether something at `place` touches the area. `size` is its radius, which rectangles ignore.
  bool reaches(Vector3 place, float size = 0) const;
  // Returns the distance from the centre to the area's farthest point.
  float reach() const;
};

// Returns the area in world coordinates, for a character at `body`.
GroundArea groundAreaFor(const data::TargetArea&, const Placement& body, Vector3 facing, float scale);
}  // namespace GameLogic
