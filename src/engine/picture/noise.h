#pragma once
#include <filament/TextureSampler.h>

namespace filament {
class Engine;
class Texture;
}  // namespace filament

// Makes the noise for the grain of all surfaces. Red is a sum of waves, green has the heights of scales. It
// can be repeated in all directions. The viewer in art/ uses it too.
filament::Texture* makeNoise(filament::Engine&);

// How materials read the noise.
inline filament::TextureSampler noiseSampler() {
  using Sampler = filament::TextureSampler;
  return {Sampler::MinFilter::LINEAR_MIPMAP_NEAREST, Sampler::MagFilter::LINEAR, Sampler::WrapMode::REPEAT};
}
