#pragma once
#include <array>

#include "engine/picture/drawing.h"
#include "engine/picture/light/mood_definition.h"

// Shows ground fog: three flat layers, one above the other, that lie around the camera and drift.
class GroundFogEffects {
 public:
  explicit GroundFogEffects(Drawing&);
  ~GroundFogEffects();

  // Gives the fog the look of this mood, and moves it to the camera at `eye`. Call it before each frame is
  // drawn.
  void show(const MoodDefinition&, Vector3 eye, double time);

 private:
  struct Sheet {
    utils::Entity entity;
    filament::MaterialInstance* paint;
  };
  Drawing& m_drawing;
  filament::Material* m_material;
  filament::VertexBuffer* m_corners;
  filament::IndexBuffer* m_triangles;
  std::array<Sheet, 3> m_sheets;
};
