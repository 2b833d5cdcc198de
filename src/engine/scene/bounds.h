#pragma once
#include <algorithm>
#include <limits>

#include "engine/scene/vector.h"

// A box along the axes that holds something. A new one holds nothing.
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
  // The box around this one after it was placed: larger if it was turned.
  Bounds placed(const Placement& place) const {
    Bounds around;
    for (int corner = 0; corner < 8 && !empty(); ++corner) {
      around.include(place.toOutside(
          {corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z}));
    }
    return around;
  }
};
