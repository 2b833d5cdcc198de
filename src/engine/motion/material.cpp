#include "engine/motion/material.h"

#include <map>

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace {
const bool registeredAtStart = registerRecordToCheck<Material>("Materials/");
}

std::shared_ptr<Material> sharedMaterial(const std::string& resource) {
  static std::map<std::string, std::weak_ptr<Material>> materials;
  auto& known = materials[resource];
  if (auto material = known.lock()) return material;
  const auto material = std::make_shared<Material>(resources().load<Material>(resource));
  known = material;
  return material;
}
