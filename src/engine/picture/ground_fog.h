#pragma once
#include <array>

#include "engine/picture/drawing.h"
#include "engine/picture/light/mood.h"

// Shows ground fog as three flat layers that drift around the camera.
class GroundFog {
 public:
  explicit GroundFog(Drawing&);
  ~GroundFog();

  // Updates the fog for the next frame; `eye` is the position of the camera.
  void show(const Mood&, Vector3 eye, double time);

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
