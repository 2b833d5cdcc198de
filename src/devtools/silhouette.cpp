#include "devtools/silhouette.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/motion/model.h"

namespace DevTools {
namespace {
// As the eye weighs it, from 0 to 1.
double luminance(const uint8_t* pixel) {
  const auto linear = [](uint8_t value) { return std::pow(value / 255., 2.2); };
  return 0.2126 * linear(pixel[0]) + 0.7152 * linear(pixel[1]) + 0.0722 * linear(pixel[2]);
}

// Also what is within so many pixels.
std::vector<uint8_t> widened(std::vector<uint8_t> is, int width, int height, int by) {
  for (const bool sideways : {true, false}) {
    const auto before = is;
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) {
        if (!before[size_t(y * width + x)]) continue;
        for (int i = -by; i <= by; ++i) {
          const int column = std::clamp(sideways ? x + i : x, 0, width - 1);
          const int row = std::clamp(sideways ? y : y + i, 0, height - 1);
          is[size_t(row * width + column)] = 1;
        }
      }
    }
  }
  return is;
}
}  // namespace

// It is where the picture changes when it turns from black to white.
Silhouette::Silhouette(Picture& picture, SceneObject& who) : m_picture(picture.look()) {
  constexpr int change = 24;
  const auto models = who.findAllBelow<Model>();
  std::vector<std::pair<std::shared_ptr<Material>, Looks>> own;
  const auto black = std::make_shared<Material>();
  black->tint = {0, 0, 0, 1};
  const auto painted = [&](float flash) {
    for (auto& model : models) {
      model->material = black;
      model->looks = {.flash = flash};
    }
    return picture.look();
  };
  for (auto& model : models) own.emplace_back(model->material, model->looks);
  const Pixels dark = painted(0), bright = painted(1);
  for (size_t i = 0; i < models.size(); ++i) std::tie(models[i]->material, models[i]->looks) = own[i];
  for (size_t i = 0; i < dark.rgba.size(); i += 4)
    m_is.push_back(std::abs(dark.rgba[i + 1] - bright.rgba[i + 1]) > change);
}

Pixels Silhouette::blackOnWhite() const {
  Pixels drawn = m_picture;
  for (size_t i = 0; i < drawn.rgba.size(); ++i) drawn.rgba[i] = i % 4 == 3 || !m_is[i / 4] ? 255 : 0;
  return drawn;
}

double Silhouette::contrast() const {
  constexpr double glare = 0.05;  // even black shines a little
  const auto near = widened(m_is, m_picture.width, m_picture.height, m_picture.width / 40);
  double sums[2] = {}, counts[2] = {1e-9, 1e-9};
  for (size_t i = 0; i < m_is.size(); ++i) {
    if (!near[i]) continue;
    sums[m_is[i]] += luminance(&m_picture.rgba[i * 4]);
    ++counts[m_is[i]];
  }
  const auto [less, more] = std::minmax(sums[0] / counts[0], sums[1] / counts[1]);
  return (more + glare) / (less + glare);
}
}  // namespace DevTools
