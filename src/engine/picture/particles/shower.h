#pragma once
#include <vector>

#include "engine/fields/fields.h"
#include "engine/picture/particles/range.h"
#include "engine/scene/colour.h"
#include "engine/scene/vector.h"

ENUM(ParticleLook, tumbling, camera, way, level)
// Shapes of light and mist, which sprite.mat draws in place of a model. A pool lights the ground,
// and a shadow darkens it.
ENUM(SoftShape, none, glow, ring, flame, streak, mist, flare, beam, pool, shadow)

// How particles are emitted and fly: one line of content/Effects/effects.txt, where each word is explained.
struct Shower {
  FreeText name;
  FreeText shape;  // a model in content/Models/Effects; empty: the model with the name of the shower
  SoftShape soft = SoftShape::none;
  int burst = 0;
  float rate = 0, lasts = 0, after = 0;
  Range life = 1;
  Vector3 from;
  float within = 0;
  bool flat = false, out = false;
  Vector3 way{0, 1, 0};
  float spread = 0;
  Range speed;
  float gravity = 0, drag = 0;
  float bounce = 0;
  Range size = 1;
  std::vector<float> grow;
  std::vector<Colour> colour, fade;
  bool walls = false;
  Range spin;
  ParticleLook look = ParticleLook::tumbling;
  bool follow = false;

  // Whether it has only one particle, such as a door.
  bool isSingle() const { return burst == 1 && rate == 0; }
  std::string model() const { return "Models/Effects/" + (shape.empty() ? name : shape); }
  void checkContent() const;
  WORDS(name)
  FIELDS(name, shape, soft, burst, rate, lasts, after, life, from, within, flat, out, way, spread, speed,
         gravity, drag, bounce, size, grow, colour, fade, walls, spin, look, follow)
};
