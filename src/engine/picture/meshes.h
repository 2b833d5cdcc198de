#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/motion/model_file.h"
#include "engine/picture/drawing.h"

// The meshes of one model on the graphics card, in the order of ModelFile::meshes.
struct DrawnMeshes {
  struct Mesh {
    filament::VertexBuffer* corners;
    filament::IndexBuffer* triangles;
  };
  std::shared_ptr<const ModelFile> model;
  std::vector<Mesh> meshes;
  int users = 0;
  bool wasUnused = false;  // whether the meshes were unused at the last freeUnusedMeshes()
};

// Sends each model to the graphics card once, however many objects show it.
class MeshCache {
 public:
  explicit MeshCache(Drawing& drawing) : m_drawing(drawing) {}
  ~MeshCache();

  // Returns the meshes of this model; there are none if the model cannot be read. Call releaseMeshes() when
  // they are no longer shown.
  DrawnMeshes& acquireMeshes(const std::string& resource);
  void releaseMeshes(DrawnMeshes& meshes) { --meshes.users; }
  // Removes meshes from the graphics card that were not used since the last call. Meshes whose model is still
  // held by other code stay: the model may be shown again, and only the graphics card has its vertices.
  void freeUnusedMeshes();

 private:
  void freeBuffers(DrawnMeshes&);
  Drawing& m_drawing;
  std::map<const ModelFile*, DrawnMeshes> m_all;
};
