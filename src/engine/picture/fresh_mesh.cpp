#include "engine/picture/fresh_mesh.h"

#include <filament/IndexBuffer.h>
#include <filament/RenderableManager.h>
#include <utils/EntityManager.h>

using filament::IndexBuffer;
using filament::RenderableManager;
using filament::VertexBuffer;
using filament::backend::BufferDescriptor;

DynamicMesh::DynamicMesh(Drawing& drawing, filament::MaterialInstance* paint, Describe describe, bool shaded)
    : m_drawing(drawing),
      m_paint(paint),
      m_describe(describe),
      m_shaded(shaded),
      m_entity(utils::EntityManager::get().create()) {}

DynamicMesh::~DynamicMesh() {
  m_drawing.worldScene.remove(m_entity);
  m_drawing.engine.destroy(m_entity);
  utils::EntityManager::get().destroy(m_entity);
  freeBuffers();
}

void DynamicMesh::freeBuffers() {
  for (Buffers& buffers : m_buffers) {
    if (!buffers.corners) continue;
    m_drawing.engine.destroy(buffers.corners);
    m_drawing.engine.destroy(buffers.triangles);
  }
}

void DynamicMesh::makeBuffersFor(size_t corners, size_t indices) {
  freeBuffers();
  m_cornerRoom = std::min(std::max(corners * 2, size_t(256)), maxCorners);
  m_indexRoom = std::max(indices * 2, size_t(384));
  for (Buffers& buffers : m_buffers) {
    VertexBuffer::Builder builder;
    builder.vertexCount(uint32_t(m_cornerRoom)).bufferCount(1);
    m_describe(builder);
    buffers.corners = builder.build(m_drawing.engine);
    buffers.triangles = IndexBuffer::Builder()
                            .indexCount(uint32_t(m_indexRoom))
                            .bufferType(IndexBuffer::IndexType::USHORT)
                            .build(m_drawing.engine);
  }
  m_drawing.engine.getRenderableManager().destroy(m_entity);
  RenderableManager::Builder(1)
      .geometry(0, RenderableManager::PrimitiveType::TRIANGLES, m_buffers[0].corners, m_buffers[0].triangles,
                0, 0)
      .material(0, m_paint)
      .boundingBox({{0, 0, 0}, {1, 1, 1}})
      .culling(false)
      .castShadows(false)
      .receiveShadows(m_shaded)
      .layerMask(0xff, 0)
      .build(m_drawing.engine, m_entity);
  m_drawing.worldScene.addEntity(m_entity);
}

bool DynamicMesh::showUnlessEmpty(size_t corners, size_t indices, uint8_t seenByCameras) {
  if (corners > m_cornerRoom || indices > m_indexRoom) makeBuffersFor(corners, indices);
  auto& renderables = m_drawing.engine.getRenderableManager();
  if (const auto instance = renderables.getInstance(m_entity))
    renderables.setLayerMask(instance, 0xff, indices > 0 ? seenByCameras : 0);
  return indices > 0;
}

void DynamicMesh::fill(BufferDescriptor corners, BufferDescriptor triangles, size_t indices) {
  m_turn = (m_turn + 1) % std::size(m_buffers);
  const Buffers& buffers = m_buffers[m_turn];
  buffers.corners->setBufferAt(m_drawing.engine, 0, std::move(corners));
  buffers.triangles->setBuffer(m_drawing.engine, std::move(triangles));
  auto& renderables = m_drawing.engine.getRenderableManager();
  renderables.setGeometryAt(renderables.getInstance(m_entity), 0, RenderableManager::PrimitiveType::TRIANGLES,
                            buffers.corners, buffers.triangles, 0, indices);
}
