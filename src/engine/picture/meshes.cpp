#include "engine/picture/meshes.h"

#include <filament/IndexBuffer.h>
#include <filament/VertexBuffer.h>

#include "engine/motion/model.h"
#include "engine/picture/buffers.h"
#include "engine/picture/convert.h"

using namespace filament;
using backend::BufferDescriptor;
using Number = VertexBuffer::AttributeType;

namespace {
using Owner = std::shared_ptr<const ModelFile::Corners>;

template <class T>
BufferDescriptor sharedBuffer(std::span<const T> values, const Owner& owner) {
  return {values.data(), values.size_bytes(),
          [](void*, size_t, void* owner) { delete static_cast<Owner*>(owner); }, new Owner(owner)};
}

std::vector<std::array<int16_t, 4>> packNormals(std::span<const float> normals) {
  std::vector<std::array<int16_t, 4>> frames;
  frames.reserve(normals.size() / 3);
  for (size_t i = 0; i < normals.size(); i += 3) {
    frames.push_back(packNormal(Quaternion::looking({normals[i], normals[i + 1], normals[i + 2]})));
  }
  return frames;
}

DrawnMeshes::Mesh upload(Engine& engine, const ModelFile::Mesh& mesh, const Owner& owner) {
  const size_t count = mesh.positions.size() / 3;
  const bool moves = !mesh.bones.empty();
  VertexBuffer::Builder builder;
  builder.vertexCount(uint32_t(count))
      .bufferCount(moves ? 5 : 3)
      .attribute(VertexAttribute::POSITION, 0, Number::FLOAT3)
      .attribute(VertexAttribute::TANGENTS, 1, Number::SHORT4)
      .normalized(VertexAttribute::TANGENTS)
      .attribute(VertexAttribute::COLOR, 2, Number::USHORT4)
      .normalized(VertexAttribute::COLOR);
  if (moves) {
    builder.attribute(VertexAttribute::BONE_INDICES, 3, Number::UBYTE4)
        .attribute(VertexAttribute::BONE_WEIGHTS, 4, Number::UBYTE4)
        .normalized(VertexAttribute::BONE_WEIGHTS);
  }
  VertexBuffer* corners = builder.build(engine);
  corners->setBufferAt(engine, 0, sharedBuffer(mesh.positions, owner));
  corners->setBufferAt(engine, 1, ownedBuffer(packNormals(mesh.normals)));
  const bool coloured = !mesh.colours.empty();
  corners->setBufferAt(
      engine, 2,
      coloured ? sharedBuffer(mesh.colours, owner) : ownedBuffer(std::vector<uint16_t>(count * 4, 65535)));
  if (moves) {
    corners->setBufferAt(engine, 3, sharedBuffer(mesh.bones, owner));
    corners->setBufferAt(engine, 4, sharedBuffer(mesh.weights, owner));
  }
  const bool many = !mesh.manyCorners.empty();
  IndexBuffer* triangles =
      IndexBuffer::Builder()
          .indexCount(uint32_t(many ? mesh.manyCorners.size() : mesh.corners.size()))
          .bufferType(many ? IndexBuffer::IndexType::UINT : IndexBuffer::IndexType::USHORT)
          .build(engine);
  triangles->setBuffer(engine,
                       many ? sharedBuffer(mesh.manyCorners, owner) : sharedBuffer(mesh.corners, owner));
  return {corners, triangles};
}
}  // namespace

DrawnMeshes& MeshCache::acquireMeshes(const std::string& resource) {
  const auto model = sharedModel(resource);
  DrawnMeshes& drawn = m_all[model.get()];
  if (!drawn.model) {
    drawn.model = model;
    const auto corners = std::make_shared<const ModelFile::Corners>(drawn.model->takeVertices());
    for (const auto& mesh : corners->meshes) drawn.meshes.push_back(upload(m_drawing.engine, mesh, corners));
  }
  ++drawn.users;
  drawn.wasUnused = false;
  return drawn;
}

void MeshCache::freeBuffers(DrawnMeshes& drawn) {
  for (auto& mesh : drawn.meshes) {
    m_drawing.engine.destroy(mesh.corners);
    m_drawing.engine.destroy(mesh.triangles);
  }
}

void MeshCache::freeUnusedMeshes() {
  for (auto entry = m_all.begin(); entry != m_all.end();) {
    DrawnMeshes& drawn = entry->second;
    // Keep the meshes while other code holds the model. Its vertices are gone, so new meshes could not be
    // made from it.
    const bool unused = drawn.users == 0 && drawn.model.use_count() == 1;
    const bool rested = std::exchange(drawn.wasUnused, unused) && unused;
    if (rested) freeBuffers(drawn);
    entry = rested ? m_all.erase(entry) : std::next(entry);
  }
}

MeshCache::~MeshCache() {
  for (auto& [model, drawn] : m_all) freeBuffers(drawn);
}
