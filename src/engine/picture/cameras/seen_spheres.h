#pragma once
#include <functional>
#include <vector>

#include "engine/picture/cameras/camera.h"

// Watches which of many spheres in the world a camera sees, and calls `changed` when one comes into view or
// leaves it. At first none is in view.
class SeenSpheres {
 public:
  struct Sphere {
    Vector3 centre;
    float radius = 1;
  };
  std::vector<Sphere> spheres;
  Ref<Camera> camera;
  // The object from which `farthest` is measured: spheres that are farther away count as unseen. If this is
  // empty, `farthest` is measured from the camera.
  Ref<SceneObject> reference;
  float farthest = 100;
  std::function<void(size_t index, bool seen)> changed;

  // Finds out which spheres the camera sees now, and calls `changed` for each one that has come into view or
  // left it since the last call. Call it once a frame.
  void look();
  bool sees(size_t index) const { return index < m_seen.size() && m_seen[index]; }

 private:
  std::vector<bool> m_seen;
};
