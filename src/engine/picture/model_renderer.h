#pragma once
#include <unordered_map>
#include <vector>

#include "engine/motion/model.h"
#include "engine/picture/camera_views.h"
#include "engine/picture/meshes.h"
#include "engine/picture/model_materials.h"

// Shows all enabled models where they are, in the pose that their clips give them.
class ModelRenderer {
 public:
  ModelRenderer(Drawing& drawing, MeshCache& meshes, ModelMaterials& paints)
      : m_drawing(drawing), m_meshes(meshes), m_paints(paints) {}
  ~ModelRenderer();

  void readAhead();                                        // on other threads, for the next frame
  void show(const SeenBy&, bool shadows, Vector3 sunWay);  // once a frame

 private:
  struct Figure {
    Ref<Model> model;
    std::string file;
    DrawnMeshes* meshes = nullptr;
    std::vector<utils::Entity> entities;  // for each part that has a mesh
    ModelMaterials::Paint* own = nullptr;
    std::shared_ptr<const Material> material;
    Looks looks;
    unsigned place = 0, posed = 0;  // as it stands, and as the library knows it
    bool bends = false;             // all of it follows bones
    Vector3 middle;
    float reach = 0;  // from there, whatever its clips do
    std::vector<PlayingClip> playing;
    int seenBy = -1;
    bool shadow = true;
    bool shown = false;  // in this frame
  };
  void build(Figure&, Model&);
  void tearDown(Figure&);
  void dress(Figure&, const Model&);
  void place(Figure&, Model&);
  void pose(Figure&, Model&, uint8_t seenBy, bool shadow);

  Drawing& m_drawing;
  MeshCache& m_meshes;
  ModelMaterials& m_paints;
  std::unordered_map<const Model*, Figure> m_figures;
};
