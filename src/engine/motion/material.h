#pragma once
#include <memory>
#include <string>

#include "engine/fields/fields.h"
#include "engine/scene/colour.h"

ENUM(Shader, Toy, SeeThrough, Cloud)

// How surfaces look, beside the colours that their models bring. Whoever shares one changes with it, on
// purpose; who wants to change alone makes a copy.
struct Material {
  FreeText name;
  Shader shader = Shader::Toy;
  Colour tint;                  // times the model's colours; its opacity counts only for SeeThrough
  Colour emission{0, 0, 0, 0};  // shines in this colour,
  float emissionStops = 0;      // each stop twice as bright
  FIELDS(name, shader, tint, emission, emissionStops)
};

// Of content/, the same one for everybody who asks. Throws if there is none.
std::shared_ptr<Material> sharedMaterial(const std::string& resource);

// What a single object shows for a moment: flashes, tints, cracks. Setting it replaces all that was set
// before:
//   model->looks = {.flash = 0.5f};
struct Looks {
  Colour emission{0, 0, 0, 0};
  Colour fresnelTint{0, 0, 0, 0};  // shines at the edges
  float flash = 0;                 // 1 is all white
  float displayCracks = 0;         // 1 shows them
  friend bool operator==(const Looks&, const Looks&) = default;
  FIELDS(emission, fresnelTint, flash, displayCracks)
};
