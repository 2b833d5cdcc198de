#include "engine/picture/ground_fog_effects.h"

#include <filament/IndexBuffer.h>
#include <filament/MaterialInstance.h>
#include <filament/RenderableManager.h>
#include <filament/TransformManager.h>
#include <filament/VertexBuffer.h>
#include <utils/EntityManager.h>

#include "engine/picture/convert.h"

using namespace filament;
using math::float2;
using math::float3;

namespace {
const uint8_t fogPackage[] = {
#include "materials/ground_fog.inc"
};
const float3 corners[] = {{-60, 0, -60}, {60, 0, -60}, {60, 0, 60}, {-60, 0, 60}};
const uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
}  // namespace

GroundFogEffects::GroundFogEffects(Drawing& drawing)
    : m_drawing(drawing), m_material(drawing.makeMaterial(fogPackage)) {
  Engine& engine = drawing.engine;
  m_corners = drawing.makeVertexBuffer(corners);
  m_triangles = drawing.makeIndexBuffer(triangles);
  for (Sheet& sheet : m_sheets) {
    sheet = {utils::EntityManager::get().create(), m_material->createInstance()};
    RenderableManager::Builder(1)
        .geometry(0, RenderableManager::PrimitiveType::TRIANGLES, m_corners, m_triangles)
        .material(0, sheet.paint)
        .boundingBox({{0, 0, 0}, {60, 1, 60}})
        .castShadows(false)
        .receiveShadows(false)
        .layerMask(0xff, 0)
        .build(engine, sheet.entity);
    engine.getTransformManager().create(sheet.entity);
    drawing.worldScene.addEntity(sheet.entity);
  }
}

GroundFogEffects::~GroundFogEffects() {
  for (Sheet& sheet : m_sheets) {
    m_drawing.engine.destroy(sheet.entity);
    m_drawing.engine.destroy(sheet.paint);
  }
  m_drawing.engine.destroy(m_material);
  m_drawing.engine.destroy(m_corners);
  m_drawing.engine.destroy(m_triangles);
}

void GroundFogEffects::show(const MoodDefinition& mood, Vector3 eye, double time) {
  auto& transforms = m_drawing.engine.getTransformManager();
  auto& renderables = m_drawing.engine.getRenderableManager();
  for (size_t i = 0; i < m_sheets.size(); ++i) {
    const auto& [entity, paint] = m_sheets[i];
    renderables.setLayerMask(renderables.getInstance(entity), 0xff, mood.groundFog > 0 ? 0xff : 0);
    if (mood.groundFog <= 0) continue;
    const float height = mood.groundFogHeight * float(i + 1) / float(m_sheets.size());
    transforms.setTransform(transforms.getInstance(entity),
                            math::mat4f::translation(float3{eye.x, height, eye.z}));
    const float way = float(time) * mood.groundFogSpeed;
    const float2 drift = i == 1 ? float2{-way * 0.7f, way} : float2{way, way * 0.3f * float(i + 1)};
    paint->setParameter("colour", to3(mood.groundFogColour));
    paint->setParameter("thickness", mood.groundFog / 2);
    paint->setParameter("near", mood.groundFogNear);
    paint->setParameter("middle", float2{eye.x, eye.z});
    paint->setParameter("drift", drift + float2{float(i) * 17.3f});
  }
}
