#pragma once
#include <memory>
#include <string>

#include "engine/fields/fields.h"
#include "engine/scene/colour.h"

ENUM(Shader, Toy, SeeThrough, Cloud)

// Objects share materials: to change a single object, give it a copy.
struct Material {
  FreeText name;
  Shader shader = Shader::Toy;
  // Multiplies the model's colours. Its opacity is only used if `shader` is SeeThrough.
  Colour tint;
  Colour emission{0, 0, 0, 0};  // the colour in which the surface shines
  // Brightens `emission`: 1 doubles its brightness, 2 quadruples it.
  float emissionStops = 0;
  FIELDS(name, shader, tint, emission, emissionStops)
};

// Returns a material from content/, which all callers share.
std::shared_ptr<Material> sharedMaterial(const std::string& resource);

// Temporary looks of a single object, such as a flash or cracks.
struct Looks {
  Colour emission{0, 0, 0, 0};
  Colour fresnelTint{0, 0, 0, 0};  // the colour in which the object's edges shine; transparent: they do not
  float flash = 0;                 // 0 to 1; 1 makes the whole object white
  float displayCracks = 0;         // 0 to 1; 1 shows the cracks fully
  friend bool operator==(const Looks&, const Looks&) = default;
  FIELDS(emission, fresnelTint, flash, displayCracks)
};
