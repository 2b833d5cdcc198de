#pragma once
#include "engine/picture/drawing.h"
#include "engine/picture/light/lighting.h"

// Shows the sunlight, the ambient light, the sky and the fog. A Mood says how they look, for example in the
// evening.
class Daylight {
 public:
  explicit Daylight(Drawing&);
  ~Daylight();

  // Updates the light for the next frame. A `shadowMapSize` of 0 means no shadows. `nearestShadow`: how many
  // metres ahead of the camera the nearest object is that casts one.
  void show(const Mood&, bool sunShines, int shadowMapSize, float nearestShadow, float viewDistance);
  void setFog(filament::View&, const Lighting&) const;

 private:
  Drawing& m_drawing;
  utils::Entity m_sun, m_sky;
  filament::VertexBuffer* m_corners;
  filament::IndexBuffer* m_triangles;
  filament::Material* m_material;
  filament::MaterialInstance* m_paint;
  filament::IndirectLight* m_ambient = nullptr;
  Mood m_mood;
  int m_shadowMapSize = 0;  // pixels along each side; 0: no shadows
  bool m_hasNearShadows = false;
  float m_viewDistance = 0;
};
