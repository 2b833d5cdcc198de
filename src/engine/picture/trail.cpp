#include "engine/picture/trail.h"

DEFINE_COMPONENT(Trail)

namespace {
constexpr float betweenPoints = 0.15f;
}

void Trail::lateUpdate() {
  const double now = clock().time;
  while (!points.empty() && now - points.back().time > seconds) points.pop_back();
  const Vector3 place = object().position();
  if (emits && (points.empty() || distance(points.front().place, place) > betweenPoints))
    points.push_front({place, now});
}

void Trail::disabled() {
  Listed::disabled();
  clear();
}
