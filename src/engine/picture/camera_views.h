#pragma once
#include <algorithm>
#include <array>
#include <vector>

#include "engine/picture/cameras/camera.h"
#include "engine/picture/drawing.h"

// For each layer, the cameras that draw it in this frame: one bit per camera, in the order of
// Camera::enabledInOrder().
using SeenBy = std::array<uint8_t, 32>;

// Returns the camera nearest to `place`, of those whose bit is set in `seenBy`. At least one bit must be set.
const Camera& nearestCamera(uint8_t seenBy, Vector3 place);

// Holds the Filament views of the cameras that draw.
class CameraViews {
 public:
  explicit CameraViews(Drawing& drawing) : m_drawing(drawing) {}
  ~CameraViews();

  static constexpr size_t most = 8;  // the most views at the same time
  SeenBy camerasByLayer() const;     // tells which cameras draw each layer
  filament::View& prepareView(size_t number, const Camera&, int width, int height, int samples, float scale);

 private:
  struct Eye {
    filament::View* view;
    utils::Entity entity;
  };
  Drawing& m_drawing;
  std::vector<Eye> m_eyes;
  filament::ColorGrading* m_grading = nullptr;
};

// Returns whether `sees(camera)` is true for any of the cameras whose bit is set in `seenBy`.
template <class F>
bool isInView(uint8_t seenBy, F sees) {
  const auto& cameras = Camera::enabledInOrder();
  for (size_t i = 0; i < std::min(cameras.size(), CameraViews::most); ++i) {
    if (seenBy & 1u << i && sees(*cameras[i])) return true;
  }
  return false;
}
