#pragma once
#include <vector>

#include "engine/picture/cameras/camera.h"
#include "engine/picture/drawing.h"
#include "engine/picture/figures.h"

// A view for each camera at work.
class Eyes {
 public:
  explicit Eyes(Drawing& drawing) : m_drawing(drawing) {}
  ~Eyes();

  static constexpr size_t most = 8;  // at the same time
  SeenBy seenBy() const;             // by the cameras in their order
  filament::View& open(size_t number, const Camera&, int width, int height, int samples);

 private:
  struct Eye {
    filament::View* view;
    utils::Entity entity;
  };
  Drawing& m_drawing;
  std::vector<Eye> m_eyes;
  filament::ColorGrading* m_grading = nullptr;
};
