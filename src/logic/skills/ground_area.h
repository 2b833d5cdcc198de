#pragma once
#include "data/skills/selection.h"
#include "engine/scene/vector.h"

namespace GameLogic {
// A stretch of the ground as seen from above: a circle, a cone, a rectangle, or everywhere.
struct GroundArea {
  data::TargetAreaType shape{};
  Vector3 centre, forward{0, 0, 1};
  float radius = 0;             // of a circle or cone
  float degrees = 0;            // how wide the cone opens
  float width = 0, height = 0;  // of a rectangle: across and along

  // Whether something of that size touches it. A cone of 90 degrees reaches 60 to each side.
  bool reaches(Vector3 place, float size = 0) const;
  float reach() const;  // how far from its centre it ends
};

// Before somebody who stands there and looks that way, as much larger as he is.
GroundArea placed(const data::TargetArea&, const Placement& body, Vector3 facing, float scale);
}  // namespace GameLogic
