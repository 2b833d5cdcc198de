#pragma once
#include <array>
#include <future>
#include <map>
#include <math/quat.h>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/model_file.h"
#include "engine/picture/camera_views.h"
#include "engine/picture/fresh_mesh.h"
#include "engine/picture/model_materials.h"
#include "engine/picture/particles/particle_system.h"

// Draws all particles that the same cameras see as one mesh: they are many and small, and each has a colour
// of its own.
class ParticleRenderer {
 public:
  ParticleRenderer(Drawing&, ModelMaterials&);

  void show(const SeenBy&);  // once a frame

 private:
  struct Corner {
    Vector3 place;
    std::array<int16_t, 4> frame;  // a rotation that turns +z to the normal
    std::array<uint16_t, 4> colour;
  };
  struct Shape {
    ModelFile::Corners corners;  // none if the model cannot be read
    std::vector<filament::math::quatf> frames;
    float reach = 0;  // from its origin to its farthest corner
  };
  struct Batch {
    std::unique_ptr<DynamicMesh> mesh;
    std::vector<Corner> corners;
    std::vector<uint16_t> triangles;
  };
  // For the first frames in which much flies. Made on another thread: see `lend`.
  struct Room {
    std::vector<std::vector<Corner>> corners;
    std::vector<std::vector<uint16_t>> triangles;
  };
  static Room makeRoom();
  static void describe(filament::VertexBuffer::Builder&);
  const Shape& shape(const std::string& resource);
  static void add(Batch&, const Shape&, const Placement&, Colour);
  void add(Batch&, const ParticleSystem&, uint8_t eyes);

  Drawing& m_drawing;
  ModelMaterials& m_paints;
  std::map<uint8_t, Batch> m_batches;  // by the cameras that see them
  std::map<std::string, Shape> m_shapes;
  unsigned m_changes = 0;  // of the files when they were read
  std::future<Room> m_room;
};
