#pragma once
#include <memory>
#include <string>

#include "engine/formats/model_file.h"
#include "engine/motion/material.h"
#include "engine/scene/listed.h"

// What lies below content/ as .glb, shared by all who use it. Throws if there is no such file, or it does not
// read right.
std::shared_ptr<const ModelFile> modelFile(const std::string& resource);

// The model that an object shows: `:Model Models/Monsters/dino`. Its size, clips and bones are known undrawn.
struct Model : Listed<Model> {
  ResourcePath file;
  std::shared_ptr<Material> material;  // none: as the model is
  Looks looks;
  bool shadow = true;

  const ModelFile* data();  // none, and an error in the log, if it cannot be read
  Bounds bounds();          // in the world, at rest

  WORDS(file)
  FIELDS(file, looks, shadow)
  COMPONENT(Model)

 private:
  std::string m_loaded;
  std::shared_ptr<const ModelFile> m_data;
};
