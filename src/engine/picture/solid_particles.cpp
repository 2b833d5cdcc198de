#include "engine/picture/solid_particles.h"

#include <filament/IndexBuffer.h>
#include <filament/RenderableManager.h>
#include <filament/VertexBuffer.h>
#include <utils/EntityManager.h>

#include "engine/motion/model.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/convert.h"
#include "engine/picture/keep.h"
#include "engine/system/log.h"

using filament::IndexBuffer;
using filament::RenderableManager;
using filament::VertexAttribute;
using filament::VertexBuffer;

namespace {
constexpr size_t mostCorners = 65000, mostTriangles = 65000;

Quaternion facing(const Particle& p, const ParticleSystem& system, const Camera& camera, Vector3 velocity) {
  switch (system.shower.look) {
    case ParticleLook::camera: return camera.object().rotation() * Quaternion::euler({0, 180, p.turn});
    case ParticleLook::way: return Quaternion::looking(velocity);
    case ParticleLook::level: return Quaternion::euler({0, p.turn, 0});
    default: return p.rotation * Quaternion::around(p.axis, p.turn);
  }
}
}  // namespace

SolidParticles::SolidParticles(Drawing& drawing, Paints& paints)
    : m_drawing(drawing), m_entity(utils::EntityManager::get().create()) {
  for (Buffers& buffers : m_buffers) {
    buffers.corners = VertexBuffer::Builder()
                          .vertexCount(mostCorners)
                          .bufferCount(1)
                          .attribute(VertexAttribute::POSITION, 0, VertexBuffer::AttributeType::FLOAT3,
                                     offsetof(Corner, place), sizeof(Corner))
                          .attribute(VertexAttribute::TANGENTS, 0, VertexBuffer::AttributeType::SHORT4,
                                     offsetof(Corner, frame), sizeof(Corner))
                          .normalized(VertexAttribute::TANGENTS)
                          .attribute(VertexAttribute::COLOR, 0, VertexBuffer::AttributeType::USHORT4,
                                     offsetof(Corner, colour), sizeof(Corner))
                          .normalized(VertexAttribute::COLOR)
                          .build(drawing.engine);
    buffers.triangles = IndexBuffer::Builder()
                            .indexCount(mostTriangles * 3)
                            .bufferType(IndexBuffer::IndexType::USHORT)
                            .build(drawing.engine);
  }
  RenderableManager::Builder(1)
      .geometry(0, RenderableManager::PrimitiveType::TRIANGLES, m_buffers[0].corners, m_buffers[0].triangles,
                0, 0)
      .material(0, paints.shared(nullptr))
      .boundingBox({{0, 0, 0}, {1, 1, 1}})
      .culling(false)
      .castShadows(false)
      .receiveShadows(true)
      .layerMask(0xff, 0)
      .build(drawing.engine, m_entity);
  drawing.worldScene.addEntity(m_entity);
}

SolidParticles::~SolidParticles() {
  m_drawing.engine.destroy(m_entity);
  for (Buffers& buffers : m_buffers) {
    m_drawing.engine.destroy(buffers.corners);
    m_drawing.engine.destroy(buffers.triangles);
  }
}

const SolidParticles::Shape& SolidParticles::shape(const std::string& resource) {
  const auto [entry, isNew] = m_shapes.try_emplace(resource);
  Shape& shape = entry->second;
  if (!isNew) return shape;
  try {
    shape.model = modelFile(resource);
    const auto normals = shape.model->meshes.at(0).normals;
    for (size_t i = 0; i < normals.size(); i += 3) {
      shape.frames.push_back(Quaternion::looking({normals[i], normals[i + 1], normals[i + 2]}));
    }
  } catch (...) {
    logFailure(std::current_exception());  // once: what cannot be read is not shown
    shape.model = nullptr;
  }
  return shape;
}

void SolidParticles::add(const Shape& shape, const Placement& place, Colour tint) {
  const ModelFile::Mesh& mesh = shape.model->meshes[0];
  const size_t count = shape.frames.size(), first = m_corners.size();
  if (first + count > mostCorners || m_triangles.size() + mesh.corners.size() > mostTriangles * 3) return;
  const auto colour = linear(tint);
  for (size_t i = 0; i < count; ++i) {
    const float* at = &mesh.positions[i * 3];
    const uint16_t* own = &mesh.colours[i * 4];
    m_corners.push_back(
        {place.toOutside({at[0], at[1], at[2]}),
         packed(place.rotation * shape.frames[i]),
         {uint16_t(own[0] * colour.r), uint16_t(own[1] * colour.g), uint16_t(own[2] * colour.b), own[3]}});
  }
  for (uint16_t corner : mesh.corners) m_triangles.push_back(uint16_t(first + corner));
}

void SolidParticles::show(const Camera& camera, uint8_t seenBy) {
  m_corners.clear();
  m_triangles.clear();
  for (const ParticleSystem* system : ParticleSystem::all()) {
    if (system->particles.empty() || !contains(camera.layers, system->object().layer)) continue;
    const Shape& shape = this->shape(system->shape());
    if (!shape.model) continue;
    const Placement& around = system->object().world();
    for (const Particle& p : system->particles) {
      const bool follows = system->shower.follow;
      const float size = system->sizeOf(p) * (follows ? around.scale.x : 1);
      if (size <= 0) continue;
      Vector3 velocity = follows ? around.rotation * p.velocity : p.velocity;
      if (velocity == Vector3{}) velocity = around.rotation * Vector3{0, 0, 1};
      Quaternion rotation = facing(p, *system, camera, velocity);
      if (follows && system->shower.look == ParticleLook::tumbling) rotation = around.rotation * rotation;
      add(shape, {follows ? around.toOutside(p.position) : p.position, rotation, {size, size, size}},
          system->colourOf(p));
    }
  }
  auto& renderables = m_drawing.engine.getRenderableManager();
  const auto instance = renderables.getInstance(m_entity);
  renderables.setLayerMask(instance, 0xff, m_triangles.empty() ? 0 : seenBy);
  if (m_triangles.empty()) return;
  m_turn = (m_turn + 1) % m_buffers.size();
  const Buffers& buffers = m_buffers[m_turn];
  buffers.corners->setBufferAt(m_drawing.engine, 0, keep(m_corners));
  buffers.triangles->setBuffer(m_drawing.engine, keep(m_triangles));
  renderables.setGeometryAt(instance, 0, RenderableManager::PrimitiveType::TRIANGLES, buffers.corners,
                            buffers.triangles, 0, m_triangles.size());
}
