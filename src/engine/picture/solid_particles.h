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

// Draws particles that have a model. Those that the same cameras see form one mesh: separate meshes would
// take too long. Sprites draws soft particles.
class ParticleRenderer {
 public:
  ParticleRenderer(Drawing&, ModelMaterials&);

  void updateMeshes(const SeenBy&);  // call it before the world is drawn

 private:
  struct Corner {
    Vector3 place;
    std::array<int16_t, 4> frame;  // a rotation that turns +z to the corner's normal
    std::array<uint16_t, 4> colour;
  };
  struct Shape {
    ModelFile::Corners corners;  // vertices of the model; empty if it cannot be read
    std::vector<filament::math::quatf> frames;
    float reach = 0;  // distance from the model's origin to its farthest vertex
  };
  struct Batch {
    std::unique_ptr<DynamicMesh> mesh;
    std::vector<Corner> corners;
    std::vector<uint16_t> triangles;
  };
  // Memory for the first frames with many particles, prepared on another thread. moveIntoPooledBuffer() uses
  // it.
  struct SpareLists {
    std::vector<std::vector<Corner>> corners;
    std::vector<std::vector<uint16_t>> triangles;
  };
  static SpareLists makeSpareLists();
  static void addVertexAttributes(filament::VertexBuffer::Builder&);
  const Shape& shape(const std::string& resource);
  static void add(Batch&, const Shape&, const Placement&, Colour);
  void add(Batch&, const ParticleSystem&, uint8_t eyes);

  Drawing& m_drawing;
  ModelMaterials::Paint* m_paint;
  std::map<uint8_t, Batch> m_batches;  // key: the cameras that see the particles, one bit for each camera
  std::map<std::string, Shape> m_shapes;
  unsigned m_changes = 0;  // value of resources().changeCount() when m_shapes was read
  std::future<SpareLists> m_spareLists;
};
