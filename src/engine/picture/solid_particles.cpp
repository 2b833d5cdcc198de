#include "engine/picture/solid_particles.h"

#include <algorithm>
#include <utility>

#include "engine/content/resources.h"
#include "engine/motion/model.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/convert.h"
#include "engine/picture/seen_particles.h"
#include "engine/system/other_threads.h"

using filament::VertexAttribute;
using filament::VertexBuffer;
namespace math = filament::math;

namespace {
constexpr size_t maxCorners = DynamicMesh::maxCorners, maxIndices = maxCorners * 3;

Quaternion facing(const Particle& p, const ParticleSystem& system, const Camera& camera, Vector3 velocity) {
  switch (system.shower.look) {
    case ParticleLook::camera: return camera.object().rotation() * Quaternion::euler({0, 180, p.turn});
    case ParticleLook::way: return Quaternion::looking(velocity);
    case ParticleLook::level: return Quaternion::euler({0, p.turn, 0});
    default: return p.rotation * Quaternion::around(p.axis, p.turn);
  }
}
}  // namespace

ParticleRenderer::ParticleRenderer(Drawing& drawing, ModelMaterials& paints)
    : m_drawing(drawing),
      m_paint(paints.makeParticleMaterial()),
      m_spareLists(onAnotherThread(makeSpareLists)) {}

ParticleRenderer::SpareLists ParticleRenderer::makeSpareLists() {
  SpareLists spare;
  const auto add = [](auto& lists, size_t most) {
    auto& list = lists.emplace_back();
    list.reserve(most);
    // Write to a third of the reserved memory now, because the first write is slow. More is rarely needed.
    list.resize(most / 3);
    list.clear();
  };
  for (int i = 0; i < 3; ++i) {
    add(spare.corners, maxCorners);
    add(spare.triangles, maxIndices);
  }
  return spare;
}

void ParticleRenderer::addVertexAttributes(VertexBuffer::Builder& corner) {
  corner
      .attribute(VertexAttribute::POSITION, 0, VertexBuffer::AttributeType::FLOAT3, offsetof(Corner, place),
                 sizeof(Corner))
      .attribute(VertexAttribute::TANGENTS, 0, VertexBuffer::AttributeType::SHORT4, offsetof(Corner, frame),
                 sizeof(Corner))
      .normalized(VertexAttribute::TANGENTS)
      .attribute(VertexAttribute::COLOR, 0, VertexBuffer::AttributeType::USHORT4, offsetof(Corner, colour),
                 sizeof(Corner))
      .normalized(VertexAttribute::COLOR);
}

const ParticleRenderer::Shape& ParticleRenderer::shape(const std::string& resource) {
  const auto [entry, isNew] = m_shapes.try_emplace(resource);
  Shape& shape = entry->second;
  if (!isNew) return shape;
  shape.corners = loadUnsharedModel(resource)->takeVertices();
  if (shape.corners.meshes.empty()) return shape;
  const auto places = shape.corners.meshes[0].positions, normals = shape.corners.meshes[0].normals;
  for (size_t i = 0; i < normals.size(); i += 3) {
    shape.reach = std::max(shape.reach, length(Vector3{places[i], places[i + 1], places[i + 2]}));
    shape.frames.push_back(quaternion(Quaternion::looking({normals[i], normals[i + 1], normals[i + 2]})));
  }
  return shape;
}

void ParticleRenderer::add(Batch& batch, const Shape& shape, const Placement& place, Colour tint) {
  const ModelFile::Mesh& mesh = shape.corners.meshes[0];
  const size_t count = shape.frames.size(), first = batch.corners.size();
  if (first + count > maxCorners) return;
  // Reserve all memory at once: otherwise the list would be copied into new memory each time it grows.
  batch.corners.reserve(maxCorners);
  batch.corners.resize(first + count);
  // Use Filament's types: they let the compiler process several numbers at once. This loop runs very often.
  const auto colour = toLinearLight(tint);
  const math::mat4f where = matrix(place);
  const math::quatf turn = quaternion(place.rotation);
  for (size_t i = 0; i < count; ++i) {
    const float* at = &mesh.positions[i * 3];
    const uint16_t* own = &mesh.colours[i * 4];
    const math::float3 seen = (where * math::float4{at[0], at[1], at[2], 1}).xyz;
    const math::quatf frame = turn * shape.frames[i];
    batch.corners[first + i] = {
        {seen.x, seen.y, seen.z},
        packNormal({frame.x, frame.y, frame.z, frame.w}),
        {uint16_t(own[0] * colour.r), uint16_t(own[1] * colour.g), uint16_t(own[2] * colour.b), own[3]}};
  }
  batch.triangles.reserve(maxIndices);
  for (uint16_t corner : mesh.corners) batch.triangles.push_back(uint16_t(first + corner));
}

void ParticleRenderer::add(Batch& batch, const ParticleSystem& system, uint8_t eyes) {
  const Shape& shape = this->shape(system.particleModel());
  if (shape.corners.meshes.empty()) return;
  const Camera& camera = nearestCamera(eyes, system.object().position());
  const bool turnsWithSystem = system.shower.follow && system.shower.look == ParticleLook::tumbling;
  for (const Particle& p : system.particles) {
    const auto [place, velocity, size] = seen(p, system, shape.reach, eyes, camera);
    if (size <= 0) continue;
    Quaternion rotation = facing(p, system, camera, velocity);
    if (turnsWithSystem) rotation = system.object().rotation() * rotation;
    add(batch, shape, {place, rotation, {size, size, size}}, system.colourOf(p));
  }
}

void ParticleRenderer::updateMeshes(const SeenBy& seenBy) {
  if (m_spareLists.valid() && m_spareLists.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
    SpareLists spare = m_spareLists.get();
    spareLists<Corner>() = std::move(spare.corners);
    spareLists<uint16_t>() = std::move(spare.triangles);
  }
  if (std::exchange(m_changes, resources().changeCount()) != resources().changeCount()) m_shapes.clear();
  for (const ParticleSystem* system : ParticleSystem::all()) {
    const uint8_t eyes = seenBy[size_t(system->object().layer)];
    if (!eyes || system->particles.empty() || system->shower.soft != SoftShape::none) continue;
    const auto [batch, isNew] = m_batches.try_emplace(eyes);
    if (isNew) batch->second = {nullptr, takeSpareList<Corner>(), takeSpareList<uint16_t>()};
    add(batch->second, *system, eyes);
  }
  for (auto& [eyes, batch] : m_batches) {
    if (!batch.mesh)
      batch.mesh = std::make_unique<DynamicMesh>(m_drawing, m_paint, addVertexAttributes, true);
    batch.mesh->show(batch.corners, batch.triangles, eyes);
  }
}
