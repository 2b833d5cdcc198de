#pragma once
#include <memory>
#include <string>

#include "engine/fields/fields.h"
#include "engine/scene/colour.h"

ENUM(Shader, Toy, SeeThrough, Cloud)

// How a surface looks, besides its model's colours. Objects share materials: to change a single object, copy
// its material.
struct Material {
  FreeText name;
  Shader shader = Shader::Toy;
  // Degrees by which the model's colours are turned around the colour circle: 120 makes red things green.
  float hue = 0;
  float saturation = 1;  // 0 makes the model's colours grey
  float brightness = 1;  // multiplies the model's colours, except those of a character's eyes
  // Multiplies the model's colours. Its opacity is only used if `shader` is SeeThrough.
  Colour tint;
  Colour emission{0, 0, 0, 0};  // the colour in which the surface shines
  // How much `emission` is brightened: 1 doubles its brightness, 2 quadruples it, 0 leaves it as it is.
  float emissionStops = 0;
  FIELDS(name, shader, hue, saturation, brightness, tint, emission, emissionStops)
};

// Returns a material from content/, which all callers share. Throws if it does not exist.
std::shared_ptr<Material> sharedMaterial(const std::string& resource);

// Extra looks of a single object, such as a flash or cracks. Assigning replaces all earlier looks:
//   model->looks = {.flash = 0.5f};
struct Looks {
  Colour emission{0, 0, 0, 0};
  Colour fresnelTint{0, 0, 0, 0};  // the colour in which the object's edges shine; transparent: they do not
  float flash = 0;                 // 0 to 1; 1 makes the whole object white
  float shade = 0;                 // 0 to 1; 1 makes the object's own colours black
  float displayCracks = 0;         // 0 to 1; 1 shows the cracks fully
  friend bool operator==(const Looks&, const Looks&) = default;
  FIELDS(emission, fresnelTint, flash, shade, displayCracks)
};
