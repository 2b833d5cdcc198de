#pragma once
#include <memory>
#include <string>

#include "engine/formats/model_file.h"
#include "engine/scene/component.h"

// What lies below content/ as .glb, shared by all who use it. Throws if there is no such file, or it does not
// read right.
std::shared_ptr<const ModelFile> modelFile(const std::string& resource);

// The model that an object shows: `:Model Models/Monsters/dino`. Its clips and bones are known undrawn.
struct Model : Component {
  ResourcePath file;

  const ModelFile* data();  // none, and an error in the log, if it cannot be read
  WORDS(file)
  FIELDS(file)
  COMPONENT(Model)

 private:
  std::string m_loaded;
  std::shared_ptr<const ModelFile> m_data;
};
