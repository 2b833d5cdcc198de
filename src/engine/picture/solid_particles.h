#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/formats/model_file.h"
#include "engine/picture/drawing.h"
#include "engine/picture/paints.h"
#include "engine/picture/particles/particle_system.h"

class Camera;

// Draws all particles as one mesh, made anew each frame: they are many and small, and each has a colour of
// its own.
class SolidParticles {
 public:
  SolidParticles(Drawing&, Paints&);
  ~SolidParticles();

  void show(const Camera&, uint8_t seenBy);  // once a frame; some look at this camera

 private:
  struct Corner {
    Vector3 place;
    std::array<int16_t, 4> frame;  // a rotation that turns +z to the normal
    std::array<uint16_t, 4> colour;
  };
  struct Shape {
    std::shared_ptr<const ModelFile> model;  // none if it cannot be read
    std::vector<Quaternion> frames;
  };
  // Buffers take turns, because the library still reads the last frame's.
  struct Buffers {
    filament::VertexBuffer* corners = nullptr;
    filament::IndexBuffer* triangles = nullptr;
  };
  const Shape& shape(const std::string& resource);
  void add(const Shape&, const Placement&, Colour);

  Drawing& m_drawing;
  utils::Entity m_entity;
  std::array<Buffers, 3> m_buffers;
  size_t m_turn = 0;
  std::map<std::string, Shape> m_shapes;
  std::vector<Corner> m_corners;
  std::vector<uint16_t> m_triangles;
};
