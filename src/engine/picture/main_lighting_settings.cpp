#include "engine/picture/main_lighting_settings.h"

#include <cmath>
#include <filament/IndexBuffer.h>
#include <filament/IndirectLight.h>
#include <filament/LightManager.h>
#include <filament/MaterialInstance.h>
#include <filament/RenderableManager.h>
#include <filament/TransformManager.h>
#include <filament/VertexBuffer.h>
#include <utils/EntityManager.h>

#include "engine/picture/convert.h"

using namespace filament;
using math::float3;

namespace {
const uint8_t skyPackage[] = {
#include "materials/sky.inc"
};
// The sky's colours begin a little below the horizon, because the sky can be seen there behind the end of a
// street.
constexpr float skyBottom = -0.14f;
// Shadows up to this many metres ahead of the camera have a shadow map of their own, so that they are sharp.
constexpr float fineShadowDepth = 20;

// The corners of the box on which the sky is drawn. The box is so near to the camera that no fog reaches it.
const float3 corners[] = {{-5, -5, -5}, {5, -5, -5}, {-5, 5, -5}, {5, 5, -5},
                          {-5, -5, 5},  {5, -5, 5},  {-5, 5, 5},  {5, 5, 5}};
const uint16_t triangles[] = {0, 1, 3, 0, 3, 2, 4, 7, 5, 4, 6, 7, 0, 2, 6, 0, 6, 4,
                              1, 5, 7, 1, 7, 3, 0, 4, 5, 0, 5, 1, 2, 3, 7, 2, 7, 6};
}  // namespace

MainLightingSettings::MainLightingSettings(Drawing& drawing) : m_drawing(drawing) {
  Engine& engine = drawing.engine;
  auto& entities = utils::EntityManager::get();
  m_sun = entities.create();
  m_sky = entities.create();
  m_corners = drawing.makeVertexBuffer(corners);
  m_triangles = drawing.makeIndexBuffer(triangles);
  m_material = drawing.makeMaterial(skyPackage);
  m_paint = m_material->createInstance();
  m_paint->setParameter("horizon", skyBottom);
  RenderableManager::Builder(1)
      .geometry(0, RenderableManager::PrimitiveType::TRIANGLES, m_corners, m_triangles)
      .material(0, m_paint)
      .boundingBox({{0, 0, 0}, {5, 5, 5}})
      .priority(0)
      .culling(false)
      .castShadows(false)
      .receiveShadows(false)
      .layerMask(0xff, 0xff)
      .build(engine, m_sky);
  engine.getTransformManager().create(m_sky);
  drawing.worldScene.addEntity(m_sky);
  drawing.worldScene.addEntity(m_sun);
}

MainLightingSettings::~MainLightingSettings() {
  Engine& engine = m_drawing.engine;
  engine.destroy(m_sun);
  engine.destroy(m_sky);
  if (m_ambient) engine.destroy(m_ambient);
  engine.destroy(m_paint);
  engine.destroy(m_material);
  engine.destroy(m_corners);
  engine.destroy(m_triangles);
}

void MainLightingSettings::show(const MoodDefinition& mood, bool sunShines, int shadowMapSize,
                                float nearestShadow, float viewDistance) {
  // Without a margin, the sharpness of shadows would flicker while a fighter moves to and fro at this depth.
  constexpr float margin = 1.2f;
  const bool hasNearShadows = nearestShadow < fineShadowDepth * (m_hasNearShadows ? margin : 1);
  Engine& engine = m_drawing.engine;
  auto& lights = engine.getLightManager();
  if (!lights.hasComponent(m_sun) || shadowMapSize != m_shadowMapSize || hasNearShadows != m_hasNearShadows ||
      viewDistance != m_viewDistance) {
    m_shadowMapSize = shadowMapSize;
    m_hasNearShadows = hasNearShadows;
    m_viewDistance = viewDistance;
    lights.destroy(m_sun);
    LightManager::ShadowOptions options;
    // One shadow map for the fight, and one for what is behind it. Everything that casts a shadow is drawn
    // into both. If nothing near casts one, a single map with the pixels of both looks nearly the same,
    // and costs half.
    const float size = std::max(float(shadowMapSize), 1024.f);
    options.mapSize = uint32_t(hasNearShadows ? size : size * std::sqrt(2.f));
    options.shadowCascades = hasNearShadows ? 2 : 1;
    // Without `stable`, walls show streaks. Do not set shadowFar: it removes all shadows.
    options.stable = true;
    options.cascadeSplitPositions[0] = std::min(fineShadowDepth / viewDistance, 0.5f);
    LightManager::Builder(LightManager::Type::DIRECTIONAL)
        .castShadows(shadowMapSize > 0)
        .shadowOptions(options)
        .build(engine, m_sun);
  }
  const auto sun = lights.getInstance(m_sun);
  lights.setColor(sun, to3(mood.sun));
  lights.setIntensity(sun, sunShines ? mood.sunStrength * 1000 : 0);
  lights.setDirection(sun, to3(normalised(mood.sunWay)));
  if (m_ambient && mood == m_mood) return;
  m_mood = mood;

  const float3 ambient[] = {to3((mood.above + mood.below) / 2), to3((mood.above - mood.below) / 2), {}, {}};
  IndirectLight* light =
      IndirectLight::Builder().irradiance(2, ambient).intensity(mood.ambient * 1000).build(engine);
  m_drawing.worldScene.setIndirectLight(light);
  if (m_ambient) engine.destroy(m_ambient);
  m_ambient = light;
  m_paint->setParameter("haze", to3(mood.haze));
  m_paint->setParameter("low", to3(mood.skyLow));
  m_paint->setParameter("middle", to3(mood.skyMiddle));
  m_paint->setParameter("high", to3(mood.skyHigh));
}

void MainLightingSettings::setFog(View& view, const MoodLightingHandler& light) const {
  const float depth = std::max(light.fogEnd() - light.fogStart(), 1.0f);
  // Keep a very thin fog in clear air: without fog, the driver would need a second version of the world's
  // shaders.
  const bool isClear = !light.fogged || light.fogStart() >= 1e6f;
  view.setFogOptions({.distance = light.fogStart(),
                      .heightFalloff = 0.02f,
                      .color = to3(light.now.haze),
                      .density = isClear ? 1e-9f : 3 / depth,  // 3: the fog hides about 95 % where it ends
                      .enabled = true});
}
