#pragma once
#include "engine/picture/cameras/seen_spheres.h"

namespace PlayerView {
// What stands in the city only while it could be seen.
class Cullable : public Component {
 public:
  virtual void OnReveal() = 0;
  virtual void OnCull() = 0;
  virtual void showFrom([[maybe_unused]] float distance) {
  }  // of the fight; the nearer, the more there is to see
};

// Watches the ground in squares and tells what stands on each when the fight's camera begins or ceases to see
// it. Whatever goes does so before anything comes, so that what it gives back is used again.
class CityCullingManager : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Culling;

  // The ground's south-western corner, its size, and that of a square. What is farther from the reference
  // point is not seen.
  void Init(Vector2 boundStart, Vector2 bound, float gridSize, float cullDistance, float overlapRadiusScale);
  void CleanUp();
  // From now on, and at once if its square is seen. Outside the ground, the nearest square counts.
  void AddCullableListener(Cullable&, Vector3 position);
  void forget(Cullable&);  // it hears nothing any more

  Ref<Camera> camera;  // while it is off, all stays as it is
  Ref<SceneObject> reference;

  size_t squares() const { return m_watch.spheres.size(); }
  const SeenSpheres::Sphere& sphere(size_t square) const { return m_watch.spheres[square]; }
  bool SphereIsVisible(size_t square) const { return m_watch.sees(square); }

 private:
  void lateUpdate() override;

  SeenSpheres m_watch;
  std::vector<std::vector<Ref<Cullable>>> m_listeners;  // by square
  std::vector<size_t> m_goes, m_comes;
  Vector2 m_start;
  float m_gridSize = 1;
  int m_columns = 0, m_rows = 0;
};
}  // namespace PlayerView
