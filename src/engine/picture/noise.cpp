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

namespace {
constexpr int size = 64, waves = 64;

// Returns the height of scales at a place in the texture: 255 in the middle of a scale, and 0 between two.
// Each scale is the space that is nearest to a random point (Voronoi noise).
class Scales {
 public:
  Scales() {
    std::mt19937 random(2);
    for (auto& point : m_points)
      for (float& part : point) part = .15f + .7f * float(random() % 256) / 256;
  }

  uint8_t height(int x, int y, int z) const {
    float nearest = 9, second = 9;
    for (int i = 0; i < 27; ++i) {
      const std::array<int, 3> cell{x / wide + i % 3 - 1, y / wide + i / 3 % 3 - 1, z / wide + i / 9 - 1};
      const auto& point =
          m_points[size_t((cell[0] & last) + count * ((cell[1] & last) + count * (cell[2] & last)))];
      const float away =
          std::hypot(float(cell[0]) + point[0] - float(x) / wide, float(cell[1]) + point[1] - float(y) / wide,
                     float(cell[2]) + point[2] - float(z) / wide);
      second = std::min(second, std::max(nearest, away));
      nearest = std::min(nearest, away);
    }
    const float inside = std::min((second - nearest) * 2.2f, 1.f);
    return uint8_t(255 * inside * (2 - inside));
  }

 private:
  // The number of scales along each side of the texture, and the width of a scale in pixels.
  static constexpr int count = 4, wide = size / count;
  static constexpr int last = count - 1;  // also the mask that repeats the scales beyond the texture's edges
  std::array<std::array<float, 3>, count * count * count> m_points;
};
}  // namespace

filament::Texture* makeNoise(filament::Engine& engine) {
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
  const Scales scales;
  auto* noise = new std::vector<uint8_t>;
  for (int i = 0; i < int(sum.size()); ++i) {
    noise->push_back(uint8_t(std::clamp(128 + sum[size_t(i)] * 9, 0.f, 255.f)));
    noise->push_back(scales.height(i % size, i / size % size, i / size / size));
  }
  using filament::Texture;
  Texture* texture = Texture::Builder()
                         .width(size)
                         .height(size)
                         .depth(size)
                         .levels(0xff)
                         .format(Texture::InternalFormat::RG8)
                         .sampler(Texture::Sampler::SAMPLER_3D)
                         .build(engine);
  texture->setImage(
      engine, 0, 0, 0, 0, size, size, size,
      {noise->data(), noise->size(), Texture::Format::RG, Texture::Type::UBYTE,
       [](void*, size_t, void* all) { delete static_cast<std::vector<uint8_t>*>(all); }, noise});
  texture->generateMipmaps(engine);
  return texture;
}
