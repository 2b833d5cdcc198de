#pragma once
#include <algorithm>
#include <array>
#include <vector>

#include "engine/picture/cameras/camera.h"
#include "engine/picture/drawing.h"

// For every layer, which of the cameras at work draw it: a bit for each, in their order.
using SeenBy = std::array<uint8_t, 32>;

// What turns to the camera turns to this one: of those that draw it, the one that stands nearest. Stages
// behind menus lie far from the city and from each other.
const Camera& nearestCamera(uint8_t seenBy, Vector3 place);

// A view for each camera at work.
class CameraViews {
 public:
  explicit CameraViews(Drawing& drawing) : m_drawing(drawing) {}
  ~CameraViews();

  static constexpr size_t most = 8;  // at the same time
  SeenBy seenBy() const;             // by the cameras in their order
  filament::View& open(size_t number, const Camera&, int width, int height, int samples, float scale);

 private:
  struct Eye {
    filament::View* view;
    utils::Entity entity;
  };
  Drawing& m_drawing;
  std::vector<Eye> m_eyes;
  filament::ColorGrading* m_grading = nullptr;
};

// Whether one of those that draw it has it in view; `sees` tells it of a camera.
template <class F>
bool isInView(uint8_t seenBy, F sees) {
  const auto& cameras = Camera::inOrder();
  for (size_t i = 0; i < std::min(cameras.size(), CameraViews::most); ++i) {
    if (seenBy & 1u << i && sees(*cameras[i])) return true;
  }
  return false;
}
