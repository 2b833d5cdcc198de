#include "engine/picture/seen_particles.h"

#include <algorithm>
#include <cmath>

namespace {
// Returns a factor for the particle's size: below 1 near the camera, where the particle would hide too much.
float scaleNearCamera(Vector3 place, float radius, const Camera& camera) {
  // Up to `gone` metres from the camera, a particle is invisible. Up to `whole` metres, it is smaller than
  // normal.
  constexpr float gone = 1, whole = 3.5f;
  // Near the camera, a particle's radius is at most `share` of its distance from the camera. This limit fades
  // out from `near` to `far` metres.
  constexpr float near = 8, far = 12, share = 0.1f;
  const float away = distance(place, camera.object().position());
  const float large = std::min(1.f, share * away / std::max(radius, 0.001f));
  return std::clamp((away - gone) / (whole - gone), 0.f, 1.f) *
         std::lerp(large, 1.f, std::clamp((away - near) / (far - near), 0.f, 1.f));
}

Vector3 placeInWorld(const Particle& p, const ParticleSystem& system) {
  return system.shower.follow ? system.object().world().toParent(p.position) : p.position;
}
float sizeInWorld(const Particle& p, const ParticleSystem& system) {
  return system.sizeOf(p) * (system.shower.follow ? system.object().world().scale.x : 1);
}
}  // namespace

SeenParticle seen(const Particle& p, const ParticleSystem& system, float reach, uint8_t eyes,
                  const Camera& camera) {
  const Quaternion around = system.object().rotation();
  const bool follows = system.shower.follow;
  SeenParticle result{placeInWorld(p, system), follows ? around * p.velocity : p.velocity};
  if (result.velocity == Vector3{}) result.velocity = around * Vector3{0, 0, 1};
  // What a skill places in the street, such as a door, keeps its size beside the monster. What lies on the
  // ground hides nothing.
  const Shower& shower = system.shower;
  const bool isPlaced = (shower.isSingle() && shower.speed == Range(0)) || shower.look == ParticleLook::level;
  const float whole = sizeInWorld(p, system);
  const float size = whole * scaleNearCamera(result.place, isPlaced ? 0 : whole * reach, camera);
  const auto sees = [&](const Camera& eye) { return eye.sees(result.place, size * reach); };
  if (size > 0 && isInView(eyes, sees)) result.size = size;
  return result;
}

Shine strongestShine(const Camera& camera) {
  constexpr float reach = 1.6f;  // farther than the pool on the ground, so that monsters are lit, too
  Shine strongest;
  float most = 0;
  for (const ParticleSystem* system : ParticleSystem::all()) {
    if (system->shower.soft != SoftShape::pool) continue;
    for (const Particle& p : system->particles) {
      const float size = sizeInWorld(p, *system), opacity = system->opacityOf(p);
      if (size * opacity <= most) continue;
      most = size * opacity;
      Colour light = system->colourOf(p);
      light.a = opacity;
      strongest = {placeInWorld(p, *system) - camera.object().position(), size * reach, light};
    }
  }
  return strongest;
}
