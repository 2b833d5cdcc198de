#pragma once
#include <filament/VertexBuffer.h>
#include <vector>

#include "engine/picture/buffers.h"
#include "engine/picture/drawing.h"

// A thing in the world whose mesh is made anew in each frame: smoke, sprites, trails.
class DynamicMesh {
 public:
  // Says what lies where in a corner: builder.attribute(…) for each of its members.
  using Describe = void (*)(filament::VertexBuffer::Builder&);
  DynamicMesh(Drawing&, filament::MaterialInstance*, Describe, bool shaded);
  DynamicMesh(const DynamicMesh&) = delete;
  ~DynamicMesh();

  // What 16 bits can count, and late fights need it: flames, coins and falling houses at once.
  static constexpr size_t mostCorners = 65000;

  // `triangles` hold three corners each. Both are empty afterwards.
  template <class Corner>
  void show(std::vector<Corner>& corners, std::vector<uint16_t>& triangles, uint8_t seenBy) {
    const size_t indexCount = triangles.size();
    if (prepare(corners.size(), indexCount, seenBy))
      fill(pooledBuffer(corners), pooledBuffer(triangles), indexCount);
    corners.clear();
    triangles.clear();
  }

 private:
  bool prepare(size_t corners, size_t indices, uint8_t seenBy);  // no if there is nothing to fill in
  void fill(filament::backend::BufferDescriptor corners, filament::backend::BufferDescriptor triangles,
            size_t indices);
  void grow(size_t corners, size_t indices);
  void freeBuffers();

  // They take turns, because the library still reads the last frame's.
  struct Buffers {
    filament::VertexBuffer* corners = nullptr;
    filament::IndexBuffer* triangles = nullptr;
  };
  Drawing& m_drawing;
  filament::MaterialInstance* m_paint;
  const Describe m_describe;
  const bool m_shaded;
  utils::Entity m_entity;
  Buffers m_buffers[3];
  size_t m_turn = 0;
  size_t m_cornerRoom = 0, m_indexRoom = 0;
};
