#pragma once
#include <unordered_map>
#include <vector>

#include "engine/motion/model.h"
#include "engine/picture/camera_views.h"
#include "engine/picture/meshes.h"
#include "engine/picture/model_materials.h"

// Shows all enabled models at the positions of their objects, in the poses of their animation clips.
class ModelRenderer {
 public:
  ModelRenderer(Drawing& drawing, MeshCache& meshes, ModelMaterials& paints)
      : m_drawing(drawing), m_meshes(meshes), m_paints(paints) {}
  ~ModelRenderer();

  void preloadNewModels();  // loads the files of new models on other threads, for the next frame
  // Sends the current state of all models to the graphics card. Call it before a frame is drawn.
  void updateModels(const SeenBy&, bool shadows, Vector3 sunWay);
  // Returns how many metres ahead of its camera the nearest model is that casts a shadow.
  float depthOfNearestShadow() const;

 private:
  struct Figure {
    Ref<Model> model;
    std::string file;
    DrawnMeshes* meshes = nullptr;
    std::vector<utils::Entity> entities;  // one Filament entity for each part that has a mesh
    ModelMaterials::Paint* own = nullptr;
    std::shared_ptr<const Material> material;
    Looks looks;
    unsigned placeVersion = 0;       // SceneObject::placeVersion() in this frame; changes with each move
    unsigned shownPlaceVersion = 0;  // `placeVersion` when Filament last got the model's position
    bool bends = false;              // whether bones move all meshes of the model
    Vector3 middle;
    // Radius of a sphere around `middle` that contains the model, with room for the movements of its
    // animation clips.
    float reach = 0;
    std::vector<PlayingClip> playing;
    Quaternion gaze, headTurn;
    int seenBy = -1;
    bool shadow = true;
    bool shown = false;  // only used in updateModels(): whether the model is enabled
  };
  void build(Figure&, Model&);
  void tearDown(Figure&);
  void updateMaterial(Figure&, const Model&);
  void updateBounds(Figure&, Model&);
  void updatePose(Figure&, Model&, uint8_t seenBy, bool shadow);

  Drawing& m_drawing;
  MeshCache& m_meshes;
  ModelMaterials& m_paints;
  std::unordered_map<const Model*, Figure> m_figures;
  int m_materials = 0;  // ModelMaterials::version() of the materials that the figures have
};
