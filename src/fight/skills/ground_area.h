#pragma once
#include "data/skills/selection.h"
#include "engine/scene/vector.h"

namespace GameLogic {
// An area of the ground as seen from above: a circle, a cone, a rectangle, or everything.
struct GroundArea {
  data::TargetAreaType shape{};
  Vector3 centre, forward{0, 0, 1};
  float radius = 0;  // for a circle or a cone
  // Width of a cone, as 180 * (1 - cos(angle / 2)): 180 is half a circle, 90 is a cone of 120 degrees.
  float spread = 0;
  float width = 0, height = 0;  // for a rectangle: its size across and along `forward`

  // Whether `place` is in the area. `size` extends the radius of a circle or cone.
  bool reaches(Vector3 place, float size = 0) const;
  // Returns the distance from the centre to the farthest point of the area; 1000 if the area is everything.
  float reach() const;
};

// Returns the area in world coordinates, for a character at `body`. `scale` is larger for large characters.
GroundArea groundAreaFor(const data::TargetArea&, const Placement& body, Vector3 facing, float scale);
}  // namespace GameLogic
