#pragma once
#include <array>
#include <map>
#include <memory>
#include <vector>

#include "engine/picture/camera_views.h"
#include "engine/picture/fresh_mesh.h"
#include "engine/picture/particles/particle_system.h"
#include "engine/picture/textures.h"
#include "engine/picture/trail.h"
#include "engine/picture/world_sprite.h"
#include "engine/screens/sprite_resources.h"

class Model;

// Draws the sprites, trails and soft particles of the 3D world.
class Sprites {
 public:
  Sprites(Drawing&, TextureCache&);
  ~Sprites();

  // Updates the meshes of all sprites, trails and soft particles. Call it before the world is drawn.
  void updateMeshes(const SeenBy&);

 private:
  struct Corner {
    Vector3 place;
    float u, v;
    std::array<float, 4> colour;
  };
  // A sheet, and the material with which its images are drawn.
  struct SheetMaterial {
    std::shared_ptr<const Sheet> sheet;
    filament::MaterialInstance* paint = nullptr;
  };
  struct Batch {
    std::unique_ptr<DynamicMesh> mesh;
    std::vector<Corner> corners;
  };
  struct Frame {
    Vector3 right, up;
  };
  static void addVertexAttributes(filament::VertexBuffer::Builder&);
  static void add(Batch&, Vector3 middle, Frame, std::array<float, 4> colour, Rect uv);
  void add(const WorldSprite&, uint8_t seenBy, const Camera&);
  void add(const Trail&, uint8_t seenBy, const Camera&);
  void add(const ParticleSystem&, uint8_t seenBy, const Camera&);
  void addSpotBelow(Model&, uint8_t seenBy);
  const SheetMaterial& materialFor(const std::shared_ptr<const Sheet>&);
  void assignSheetTexture(const SheetMaterial&);
  Batch& batchFor(const std::shared_ptr<const Sheet>&, uint8_t seenBy);

  Drawing& m_drawing;
  TextureCache& m_textures;
  filament::Material* m_material;
  filament::Texture* m_white;
  // Images by the name of their sprite. Without this map, large images would be loaded again in each frame.
  std::map<std::string, std::shared_ptr<const SheetRegion>> m_cuts;
  // Key: the id of the Sheet; 0 for spots, trails and particles, which have no image.
  std::map<unsigned, SheetMaterial> m_sheetMaterials;
  // Key: the id of the Sheet (0: none), and the cameras that see the mesh, one bit for each camera.
  std::map<std::pair<unsigned, uint8_t>, Batch> m_batches;
};
