#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/material.h"
#include "engine/motion/model_file.h"
#include "engine/scene/listed.h"

// What lies below content/ as .glb, shared by all who use it. One that is missing or damaged is empty, and
// told once: a fight goes on without seeing it.
std::shared_ptr<const ModelFile> modelFile(const std::string& resource);
// The same for whoever needs its corners, which the shared one may have left to the graphics card.
std::shared_ptr<const ModelFile> readModel(const std::string& resource);
// Reads it on another thread: somebody is going to show it soon, in a frame that has no time for that.
void preloadModel(const std::string& resource);

// A clip at play. They are shown one over the other, each by its weight.
struct PlayingClip {
  int clip;    // its place in ModelFile::clips
  float time;  // within the clip
  float weight;
  friend bool operator==(PlayingClip, PlayingClip) = default;
};

// The model that an object shows: `:Model Models/Monsters/dino`. Its size, clips and bones are known undrawn.
struct Model : Listed<Model> {
  ResourcePath file;
  ResourcePath wears;                  // begins with this material
  std::shared_ptr<Material> material;  // none: as the model is
  Looks looks;
  bool shadow = true;
  std::vector<PlayingClip> playing;  // written by its Animator

  const ModelFile* data();                // none if it cannot be read
  Bounds bounds();                        // in the world, at rest
  const Pose& pose();                     // as the clips give it
  Placement bone(std::string_view name);  // in the world; the object's own place if there is no such bone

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
  Pose m_pose;  // kept until the clips move on: each thing on a bone asks for it
  std::vector<PlayingClip> m_posed;
  const ModelFile* m_posedModel = nullptr;
};
