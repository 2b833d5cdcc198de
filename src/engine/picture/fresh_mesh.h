#pragma once
#include <filament/VertexBuffer.h>
#include <vector>

#include "engine/picture/buffers.h"
#include "engine/picture/drawing.h"

// Draws a mesh that is made again in each frame, for example of particles.
class DynamicMesh {
 public:
  // A function that tells Filament which attributes a vertex has.
  using Describe = void (*)(filament::VertexBuffer::Builder&);
  DynamicMesh(Drawing&, filament::MaterialInstance*, Describe, bool shaded);
  DynamicMesh(const DynamicMesh&) = delete;
  ~DynamicMesh();

  static constexpr size_t mostCorners = 65000;  // most vertices of a mesh, whose indices have 16 bits

  // Replaces the mesh, and empties both lists.
  template <class Corner>
  void show(std::vector<Corner>& corners, std::vector<uint16_t>& triangles, uint8_t seenBy) {
    const size_t indexCount = triangles.size();
    if (prepare(corners.size(), indexCount, seenBy))
      fill(pooledBuffer(corners), pooledBuffer(triangles), indexCount);
    corners.clear();
    triangles.clear();
  }

 private:
  // Makes room for a new mesh. Returns whether the mesh has any triangles.
  bool prepare(size_t corners, size_t indices, uint8_t seenBy);
  void fill(filament::backend::BufferDescriptor corners, filament::backend::BufferDescriptor triangles,
            size_t indices);
  void grow(size_t corners, size_t indices);
  void freeBuffers();

  // The vertices and triangles of one frame.
  struct Buffers {
    filament::VertexBuffer* corners = nullptr;
    filament::IndexBuffer* triangles = nullptr;
  };
  Drawing& m_drawing;
  filament::MaterialInstance* m_paint;
  const Describe m_describe;
  const bool m_shaded;
  utils::Entity m_entity;
  Buffers m_buffers[3];  // they take turns, because Filament may still read the older ones
  size_t m_turn = 0;
  size_t m_cornerRoom = 0, m_indexRoom = 0;
};
