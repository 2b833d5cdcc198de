#pragma once
#include <functional>
#include <vector>

#include "engine/picture/cameras/camera.h"

// Calls `changed` when one of many spheres comes into a camera's view or leaves it. At first none is in view.
class SeenSpheres {
 public:
  struct Sphere {
    Vector3 centre;
    float radius = 1;
  };
  std::vector<Sphere> spheres;
  Ref<Camera> camera;
  // Spheres farther than `farthest` from `reference` count as unseen, except those right before the camera.
  // If `reference` is empty, the distance from the camera counts.
  Ref<SceneObject> reference;
  float farthest = 100;
  std::function<void(size_t index, bool seen)> changed;

  // Finds out which spheres are in view, and calls `changed` for each change. Call it once a frame.
  void look();
  bool sees(size_t index) const { return index < m_seen.size() && m_seen[index]; }

 private:
  std::vector<bool> m_seen;
};
