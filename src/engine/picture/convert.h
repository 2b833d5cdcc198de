#pragma once
// Conversions from the game's types to those of Filament.
#include <array>
#include <cstdint>
#include <math/mat4.h>
#include <math/quat.h>
#include <math/vec3.h>
#include <math/vec4.h>

#include "engine/scene/colour.h"
#include "engine/scene/vector.h"

inline filament::math::float3 to3(Vector3 v) { return {v.x, v.y, v.z}; }
inline filament::math::quatf quaternion(Quaternion q) { return {q.w, q.x, q.y, q.z}; }

// Converts a colour from sRGB, which content uses, to linear light, which Filament needs.
inline filament::math::float4 toLinearLight(Colour c) {
  const auto one = [](float v) { return v <= 0.04045f ? v / 12.92f : std::pow((v + 0.055f) / 1.055f, 2.4f); };
  return {one(c.r), one(c.g), one(c.b), c.a};
}

inline filament::math::mat4f matrix(const Placement& place) {
  using filament::math::mat4f;
  return mat4f::translation(to3(place.position)) * mat4f(quaternion(place.rotation)) *
         mat4f::scaling(to3(place.scale));
}

// Returns a normal as Filament needs it: a rotation in four 16-bit numbers. `q` turns +z to the normal.
inline std::array<int16_t, 4> packNormal(Quaternion q) {
  const float sign = q.w < 0 ? -32767.0f : 32767.0f;
  const auto whole = [&](float v) { return int16_t(v * sign); };
  return {whole(q.x), whole(q.y), whole(q.z), std::max(whole(q.w), int16_t(1))};
}
