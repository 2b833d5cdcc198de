#pragma once
#include <filament/VertexBuffer.h>
#include <vector>

#include "engine/picture/buffers.h"
#include "engine/picture/drawing.h"

// Draws an object of the world whose mesh is made again in each frame: particles, sprites, trails.
class DynamicMesh {
 public:
  // A function that describes the members of a vertex to Filament: builder.attribute(…) for each of them.
  using Describe = void (*)(filament::VertexBuffer::Builder&);
  DynamicMesh(Drawing&, filament::MaterialInstance*, Describe, bool shaded);
  DynamicMesh(const DynamicMesh&) = delete;
  ~DynamicMesh();

  // The most corners (vertices) of one mesh, just below the limit of 16-bit indices. With 40000, effects were
  // missing in late fights.
  static constexpr size_t maxCorners = 65000;

  // Replaces the mesh, and empties both lists. `triangles` has three indices into `corners` per triangle.
  template <class Corner>
  void show(std::vector<Corner>& corners, std::vector<uint16_t>& triangles, uint8_t seenByCameras) {
    const size_t indexCount = triangles.size();
    if (showUnlessEmpty(corners.size(), indexCount, seenByCameras))
      fill(moveIntoPooledBuffer(corners), moveIntoPooledBuffer(triangles), indexCount);
    corners.clear();
    triangles.clear();
  }

 private:
  // Makes the buffers larger if necessary, and sets which cameras see the mesh. Returns whether it has any
  // triangles.
  bool showUnlessEmpty(size_t corners, size_t indices, uint8_t seenByCameras);
  void fill(filament::backend::BufferDescriptor corners, filament::backend::BufferDescriptor triangles,
            size_t indices);
  void makeBuffersFor(size_t corners, size_t indices);
  void freeBuffers();

  // The vertices and triangles of one frame. Three of these take turns: Filament may still read earlier ones.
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
