#pragma once
#include <functional>
#include <vector>

#include "engine/picture/cameras/camera.h"

// Calls `changed` when a sphere comes into the camera's view or leaves it.
class SeenSpheres {
 public:
  struct Sphere {
    Vector3 centre;
    float radius = 1;
  };
  std::vector<Sphere> spheres;
  Ref<Camera> camera;
  Ref<SceneObject> reference;  // `farthest` is a distance from this object; empty: from the camera
  float farthest = 100;        // spheres more than this many metres from `reference` count as unseen
  std::function<void(size_t index, bool seen)> changed;

  // Checks which spheres are in view. Call this once a frame.
  void look();
  bool sees(size_t index) const { return index < m_seen.size() && m_seen[index]; }

 private:
  std::vector<bool> m_seen;
};
