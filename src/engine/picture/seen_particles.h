#pragma once
#include "engine/picture/camera_views.h"
#include "engine/picture/particles/particle_system.h"

// A particle as it is drawn now. Its size is 0 if no camera sees it.
struct SeenParticle {
  Vector3 place, velocity;  // in the world
  float size = 0;
};

// The light that an effect throws on everything around it.
struct Shine {
  Vector3 place;    // relative to the camera
  float reach = 0;  // how many metres the light reaches; 0 if there is no light
  Colour light;
  friend bool operator==(const Shine&, const Shine&) = default;
};
// Returns the strongest light of all effects: that of the largest and youngest particle with SoftShape::pool.
Shine strongestShine(const Camera&);

// Returns where and how large the particle is drawn. `reach`: how far a particle of size 1 extends from its
// place. `camera`: the nearest of the cameras `eyes`.
SeenParticle seen(const Particle&, const ParticleSystem&, float reach, uint8_t eyes, const Camera& camera);
