#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/material.h"
#include "engine/motion/model_file.h"
#include "engine/scene/listed.h"

// Returns a .glb model from content/, which all callers share. The model has no parts if its file cannot be
// read.
std::shared_ptr<const ModelFile> sharedModel(const std::string& resource);
// Returns an unshared model, for callers that need its vertices: a shared one loses them when first drawn.
std::shared_ptr<const ModelFile> loadUnsharedModel(const std::string& resource);
// Begins to load the model on another thread, so that the first frame that shows it is not delayed.
void preloadModel(const std::string& resource);

// A clip that a model plays. Several clips are blended in the order of Model::playing, each by its weight.
struct PlayingClip {
  int clip;    // index in ModelFile::clips
  float time;  // position in the clip, in seconds
  float weight;
  friend bool operator==(PlayingClip, PlayingClip) = default;
};

// Gives its object a 3D model; in content/: `:Model Models/Monsters/dino`. Clips and bones also work without
// a window.
struct Model : Listed<Model> {
  ResourcePath file;
  ResourcePath wears;                  // the material that the model has at first; empty: none
  std::shared_ptr<Material> material;  // null: only the model's own colours
  Looks looks;
  bool shadow = true;
  bool spot = false;                 // whether a dark spot lies below a character that casts no shadow
  std::vector<PlayingClip> playing;  // the clips that play now, set by the component that animates the model
  Quaternion gaze;                   // how the eyes are turned, compared with the model at rest
  Quaternion headTurn;               // how the head is turned on the neck, compared with the clips

  const ModelFile* data();  // the model that `file` names; null if it cannot be read
  Bounds worldBoundsAtRest();
  // Returns the model's current pose, from the clips that play, its gaze and the turn of its head.
  const Pose& pose();
  // Returns the placement of a bone in the world. If the model has no such bone, returns that of the object.
  Placement worldPlacementOfBone(std::string_view name);

  void created() override;
  WORDS(file)
  void fields(const FieldWalk& see) {
    see("file", file);
    see("wears", wears);
    see("shadow", shadow);
    looks.fields(see);
  }
  COMPONENT(Model)

 private:
  std::string m_loaded;
  std::shared_ptr<const ModelFile> m_data;
  // The result of the last pose(). Cached until the clips move on, because every object on a bone reads it.
  Pose m_pose;
  Quaternion m_headInClips;  // how the clips turn the head in `m_pose`
  std::vector<PlayingClip> m_posed;
  const ModelFile* m_posedModel = nullptr;
};
