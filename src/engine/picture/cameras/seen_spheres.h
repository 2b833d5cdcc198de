#pragma once
#include <functional>
#include <vector>

#include "engine/picture/cameras/camera.h"

// Watches which of many places a camera sees, and reports each change once. All begin unseen.
class SeenSpheres {
 public:
  struct Sphere {
    Vector3 centre;
    float radius = 1;
  };
  std::vector<Sphere> spheres;
  Ref<Camera> camera;
  Ref<SceneObject> reference;  // what lies farther from it than `farthest` is not seen; none: the camera
  float farthest = 100;
  std::function<void(size_t index, bool seen)> changed;

  void look();  // once a frame
  bool sees(size_t index) const { return index < m_seen.size() && m_seen[index]; }

 private:
  std::vector<bool> m_seen;
};
