#pragma once
#include "engine/picture/drawing.h"
#include "engine/picture/light/lighting.h"

// Sun, ambient light and sky of the mood that is shown.
class Daylight {
 public:
  explicit Daylight(Drawing&);
  ~Daylight();

  // Once a frame. A shadow map of 0 pixels is none.
  void show(const Mood&, bool sunShines, int shadowMap, float farthest);
  void fill(filament::View&, const Lighting&) const;  // its haze

 private:
  Drawing& m_drawing;
  utils::Entity m_sun, m_sky;
  filament::VertexBuffer* m_corners;
  filament::IndexBuffer* m_triangles;
  filament::Material* m_material;
  filament::MaterialInstance* m_paint;
  filament::IndirectLight* m_ambient = nullptr;
  Mood m_mood;
  int m_shadowMap = 0;  // pixels; 0: no shadows
  float m_farthest = 0;
};
