#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/motion/model_file.h"
#include "engine/picture/drawing.h"

// The meshes of a model in the graphics card, in the order of ModelFile::meshes.
struct DrawnMeshes {
  struct Mesh {
    filament::VertexBuffer* corners;
    filament::IndexBuffer* triangles;
  };
  std::shared_ptr<const ModelFile> model;
  std::vector<Mesh> meshes;
  int users = 0;
  bool rests = false;  // nobody has shown them since the last sweep
};

// Brings each model there once, however many show it.
class MeshCache {
 public:
  explicit MeshCache(Drawing& drawing) : m_drawing(drawing) {}
  ~MeshCache();

  DrawnMeshes& take(const std::string& resource);  // empty if the model cannot be read
  void giveBack(DrawnMeshes& meshes) { --meshes.users; }
  // Takes out of the graphics card what nobody has shown since the last time. A model that somebody keeps may
  // come back, and has its corners only there.
  void sweep();

 private:
  void free(DrawnMeshes&);
  Drawing& m_drawing;
  std::map<const ModelFile*, DrawnMeshes> m_all;
};
