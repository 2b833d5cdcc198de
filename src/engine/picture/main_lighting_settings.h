#pragma once
#include "engine/picture/drawing.h"
#include "engine/picture/light/mood_lighting_handler.h"

// Shows the sunlight, the ambient light, the sky and the fog. A MoodDefinition says how they look, for
// example in the evening.
class MainLightingSettings {
 public:
  explicit MainLightingSettings(Drawing&);
  ~MainLightingSettings();

  // Updates the light for the next frame. A `shadowMapSize` of 0 means no shadows. `nearestShadow`: how many
  // metres ahead of the camera the nearest object is that casts one.
  void show(const MoodDefinition&, bool sunShines, int shadowMapSize, float nearestShadow,
            float viewDistance);
  void setFog(filament::View&, const MoodLightingHandler&) const;

 private:
  Drawing& m_drawing;
  utils::Entity m_sun, m_sky;
  filament::VertexBuffer* m_corners;
  filament::IndexBuffer* m_triangles;
  filament::Material* m_material;
  filament::MaterialInstance* m_paint;
  filament::IndirectLight* m_ambient = nullptr;
  MoodDefinition m_mood;
  int m_shadowMapSize = 0;  // pixels along each side; 0: no shadows
  bool m_hasNearShadows = false;
  float m_viewDistance = 0;
};
