/*
 * Tests each sphere against the camera and reports just the changes since the last call; without
 * an enabled camera, all count as unseen.
 */
#include "engine/picture/cameras/seen_spheres.h"

void SeenSpheres::look() {
  m_seen.resize(spheres.size());
  const bool looks = camera && camera->isEnabled();
  const Vector3 eye = looks ? camera->object().position() : Vector3{};
  const Vector3 from = reference ? reference->position() : eye;
  for (size_t i = 0; i < spheres.size(); ++i) {
    const auto& [centre, radius] = spheres[i];
    const bool isNear = distance(centre, from) <= farthest + radius || distance(centre, eye) <= 2 * radius;
    const bool seen = looks && isNear && camera->sees(centre, radius);
    if (seen == m_seen[i]) continue;
    // Stored first, so that sees() already gives the new answer inside the callback.
    m_seen[i] = seen;
    if (changed) changed(i, seen);
  }
}
