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
  bool wasUnused = false;  // true: nothing has used the meshes since the last freeUnusedMeshes()
};

// Sends each model to the graphics card once, however many objects show it.
class MeshCache {
 public:
  explicit MeshCache(Drawing& drawing) : m_drawing(drawing) {}
  ~MeshCache();

  // Returns the meshes of this model; none if it cannot be read. Call releaseMeshes() after the last use.
  DrawnMeshes& acquireMeshes(const std::string& resource);
  void releaseMeshes(DrawnMeshes& meshes) { --meshes.users; }
  // Frees the meshes of models that nothing has used since the last call.
  void freeUnusedMeshes();

 private:
  void freeBuffers(DrawnMeshes&);
  Drawing& m_drawing;
  std::map<const ModelFile*, DrawnMeshes> m_all;
};
