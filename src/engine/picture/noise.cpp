#include "engine/picture/noise.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <filament/Engine.h>
#include <filament/Texture.h>
#include <numbers>
#include <random>
#include <vector>

filament::Texture* makeNoise(filament::Engine& engine) {
  constexpr int size = 64, waves = 64;
  std::vector<float> sum(size * size * size);
  std::mt19937 random(1);
  for (int wave = 0; wave < waves; ++wave) {
    const int fineness = wave % 4, most = 3 << fineness;
    const auto crests = [&] { return int(random() % unsigned(2 * most + 1)) - most; };
    const int x = crests(), y = crests(), z = crests();
    const float phase = float(random() % 64), strength = std::pow(0.6f, float(fineness));
    std::array<float, size> heights;
    for (int i = 0; i < size; ++i)
      heights[size_t(i)] = strength * std::sin(float(i) * 2 * std::numbers::pi_v<float> / size + phase);
    for (int i = 0; i < int(sum.size()); ++i)
      sum[size_t(i)] += heights[unsigned(i % size * x + i / size % size * y + i / size / size * z) % size];
  }
  auto* noise = new std::vector<uint8_t>;
  for (float height : sum) noise->push_back(uint8_t(std::clamp(128 + height * 9, 0.f, 255.f)));
  using filament::Texture;
  Texture* texture = Texture::Builder()
                         .width(size)
                         .height(size)
                         .depth(size)
                         .levels(0xff)
                         .format(Texture::InternalFormat::R8)
                         .sampler(Texture::Sampler::SAMPLER_3D)
                         .build(engine);
  texture->setImage(
      engine, 0, 0, 0, 0, size, size, size,
      {noise->data(), noise->size(), Texture::Format::R, Texture::Type::UBYTE,
       [](void*, size_t, void* all) { delete static_cast<std::vector<uint8_t>*>(all); }, noise});
  texture->generateMipmaps(engine);
  return texture;
}
