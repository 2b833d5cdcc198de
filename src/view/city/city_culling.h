#pragma once
#include "engine/picture/cameras/seen_spheres.h"

namespace PlayerView {
// A part of the city that is hidden or simplified while its place is far away or outside the camera's view.
class ICullable : public Component {
 public:
  virtual void OnReveal() = 0;
  virtual void OnCull() = 0;
  // Called several times a second with the distance to the fight, so that near objects can show more details.
  virtual void updateDetail([[maybe_unused]] float distanceToFight) {}
};

// Calls the ICullable objects of the city when the camera of the fight begins or stops seeing them.
class CityCullingManager : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Culling;

  // Divides the ground into squares. Each square appears and disappears as a whole.
  void Init(Vector2 southWestCorner,    // of the ground
            Vector2 size,               // of the ground
            float squareLength,         // length of a square's side, in metres
            float cullDistance,         // squares farther than this from the fighting monster are invisible
            float overlapRadiusScale);  // above 1: objects appear a little before the camera sees their place
  void CleanUp();
  // Calls OnReveal() as soon as the square of ground at `position` is shown, and OnCull() when that square is
  // hidden.
  void AddCullableListener(ICullable&, Vector3 position);
  void removeListener(ICullable&);  // afterwards the object's OnReveal() and OnCull() are not called any more

  Ref<Camera> camera;  // the camera that shows the fight and the city around it
  Ref<SceneObject> reference;

  size_t squareCount() const { return m_watch.spheres.size(); }
  const SeenSpheres::Sphere& sphere(size_t square) const { return m_watch.spheres[square]; }
  bool SphereIsVisible(size_t square) const { return m_watch.sees(square); }  // nothing uses it yet

 private:
  void lateUpdate() override;

  SeenSpheres m_watch;
  std::vector<std::vector<Ref<ICullable>>> m_listeners;  // for each square, the objects that stand there
  std::vector<size_t> m_goes, m_comes;
  Vector2 m_start;
  float m_gridSize = 1;
  int m_columns = 0, m_rows = 0;
};
}  // namespace PlayerView
