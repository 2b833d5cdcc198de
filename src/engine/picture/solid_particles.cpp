#include "engine/picture/solid_particles.h"

#include <filament/RenderableManager.h>
#include <filament/TransformManager.h>
#include <utils/EntityManager.h>

#include "engine/picture/convert.h"
#include "engine/system/log.h"

using filament::RenderableManager;

SolidParticles::~SolidParticles() {
  for (auto& [system, swarm] : m_swarms) tearDown(swarm);
}

void SolidParticles::build(Swarm& swarm, ParticleSystem& system) {
  swarm.system = system;
  swarm.shape = system.shape;
  swarm.material = std::make_shared<Material>();
  try {
    swarm.meshes = &m_meshes.take(system.shape);
  } catch (...) {
    logFailure(std::current_exception());  // once: what cannot be read is not shown
  }
}

void SolidParticles::tearDown(Swarm& swarm) {
  for (utils::Entity body : swarm.bodies) {
    m_drawing.worldScene.remove(body);
    m_drawing.engine.destroy(body);
    utils::EntityManager::get().destroy(body);
  }
  if (swarm.meshes) m_meshes.giveBack(*swarm.meshes);
  swarm = {};
}

void SolidParticles::addBody(Swarm& swarm, bool shadows) {
  const utils::Entity body = swarm.bodies.emplace_back(utils::EntityManager::get().create());
  const auto& mesh = swarm.meshes->meshes.front();
  const Bounds& bounds = swarm.meshes->model->bounds;
  RenderableManager::Builder(1)
      .geometry(0, RenderableManager::PrimitiveType::TRIANGLES, mesh.corners, mesh.triangles)
      .material(0, m_paints.shared(swarm.material))
      .boundingBox({to3(bounds.centre()), to3(bounds.size() / 2)})
      .castShadows(shadows)
      .receiveShadows(true)
      .build(m_drawing.engine, body);
  m_drawing.engine.getTransformManager().create(body);
  m_drawing.worldScene.addEntity(body);
}

void SolidParticles::place(Swarm& swarm, const ParticleSystem& system, uint8_t seenBy, bool shadows) {
  auto& transforms = m_drawing.engine.getTransformManager();
  auto& renderables = m_drawing.engine.getRenderableManager();
  swarm.material->tint = system.colour;
  const size_t count = system.particles.size();
  while (swarm.bodies.size() < count) addBody(swarm, shadows);
  for (size_t i = 0; i < count; ++i) {
    const Particle& p = system.particles[i];
    const float size = std::max(system.sizeOf(p) * system.opacityOf(p), 0.001f);
    Placement place{p.position, Quaternion::euler({0, p.turn, 0}), {size, size, size}};
    if (system.attached) place = place.in(system.object().world());
    transforms.setTransform(transforms.getInstance(swarm.bodies[i]), matrix(place));
    renderables.setLayerMask(renderables.getInstance(swarm.bodies[i]), 0xff, seenBy);
  }
  for (size_t i = count; i < swarm.visible; ++i) {
    renderables.setLayerMask(renderables.getInstance(swarm.bodies[i]), 0xff, 0);
  }
  swarm.visible = count;
}

void SolidParticles::show(const SeenBy& seenBy, bool shadows) {
  for (ParticleSystem* system : ParticleSystem::all()) {
    if (system->shape.empty()) continue;
    Swarm& swarm = m_swarms[system];
    if (swarm.system.get() != system || swarm.shape != system->shape) {
      tearDown(swarm);
      build(swarm, *system);
    }
    swarm.shown = true;
    if (swarm.meshes) place(swarm, *system, seenBy[size_t(system->object().layer)], shadows);
  }
  for (auto entry = m_swarms.begin(); entry != m_swarms.end();) {
    const bool shown = std::exchange(entry->second.shown, false);
    if (!shown) tearDown(entry->second);
    entry = shown ? std::next(entry) : m_swarms.erase(entry);
  }
}
