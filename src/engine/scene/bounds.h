#pragma once
#include <algorithm>
#include <limits>

#include "engine/scene/vector.h"

// An axis-aligned box around points or other boxes. It is empty until something is included.
struct Bounds {
  static constexpr float Far = std::numeric_limits<float>::max();
  Vector3 low{Far, Far, Far}, high{-Far, -Far, -Far};

  bool empty() const { return low.x > high.x; }
  Vector3 centre() const { return (low + high) / 2; }
  Vector3 size() const { return empty() ? Vector3{} : high - low; }

  void include(Vector3 p) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
  }
  void include(const Bounds& other) {
    if (other.empty()) return;
    include(other.low);
    include(other.high);
  }
  // Whether the straight line between the two points passes through the box.
  bool isCrossedBy(Vector3 from, Vector3 to) const {
    float enters = 0, leaves = 1;
    const auto cut = [&](float at, float way, float least, float most) {
      if (way == 0) return at >= least && at <= most;
      const float one = (least - at) / way, other = (most - at) / way;
      enters = std::max(enters, std::min(one, other));
      leaves = std::min(leaves, std::max(one, other));
      return enters <= leaves;
    };
    const Vector3 way = to - from;
    return cut(from.x, way.x, low.x, high.x) && cut(from.y, way.y, low.y, high.y) &&
           cut(from.z, way.z, low.z, high.z);
  }
  // Moves, turns and scales the box as `place` says, and returns the axis-aligned box around the result.
  Bounds placed(const Placement& place) const {
    Bounds around;
    for (int corner = 0; corner < 8 && !empty(); ++corner) {
      around.include(place.toParent(
          {corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z}));
    }
    return around;
  }
};
