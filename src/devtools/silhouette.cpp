#include "devtools/silhouette.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "engine/loop/script.h"
#include "engine/motion/model.h"
#include "engine/scene/scene.h"

namespace DevTools {
namespace {
double linear(uint8_t value) { return std::pow(value / 255., 2.2); }
}  // namespace

Picture& requireGameRenderer(Script& script) {
  const auto picture = script.scene().root().findHere<Picture>();
  if (!picture) throw std::runtime_error("this command needs a window: start the game without --headless");
  return *picture;
}

// Finds the pixels that show these objects: draws the objects in black and then in white, and compares.
Silhouette::Silhouette(Picture& picture, const std::vector<SceneObject*>& who)
    : m_picture(picture.drawToPixels()) {
  constexpr int change = 24;
  std::vector<Ref<Model>> models;
  for (SceneObject* object : who)
    std::ranges::copy(object->findAllWithin<Model>(), std::back_inserter(models));
  std::vector<std::pair<std::shared_ptr<Material>, Looks>> own;
  const auto black = std::make_shared<Material>();
  black->tint = {0, 0, 0, 1};
  const auto painted = [&](float flash) {
    for (auto& model : models) {
      model->material = black;
      model->looks = {.flash = flash};
    }
    return picture.drawToPixels();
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
  constexpr double glare =
      0.05;  // brightness of black on a screen that reflects light from the room; white: 1
  // The contrast is measured in small squares. Squares with fewer pixels than this of the figure, or of the
  // background, are left out.
  constexpr int least = 8;
  const int cell = std::max(m_picture.width / 60, 4);
  std::vector<double> contrasts;
  for (int top = 0; top + cell <= m_picture.height; top += cell) {
    for (int left = 0; left + cell <= m_picture.width; left += cell) {
      std::array<std::array<double, 3>, 2> sums{};
      std::array<int, 2> counts{};
      for (int i = 0; i < cell * cell; ++i) {
        const size_t pixel = size_t((top + i / cell) * m_picture.width + left + i % cell);
        ++counts[m_is[pixel]];
        for (size_t c = 0; c < 3; ++c) sums[m_is[pixel]][c] += linear(m_picture.rgba[pixel * 4 + c]);
      }
      if (std::min(counts[0], counts[1]) < least) continue;
      // The contrast in red, green or blue, whichever is largest: one of them is enough for the eye. 1: no
      // contrast.
      double best = 1;
      for (size_t c = 0; c < 3; ++c) {
        const auto [less, more] = std::minmax({sums[0][c] / counts[0], sums[1][c] / counts[1]});
        best = std::max(best, (more + glare) / (less + glare));
      }
      contrasts.push_back(best);
    }
  }
  if (contrasts.empty()) return 1;
  std::ranges::sort(contrasts);
  return contrasts[contrasts.size() / 2];
}

// Measures the ground's colours in the CIELAB colour space, where equal distances look equally different.
Silhouette::GroundColours Silhouette::measureGroundColours() const {
  constexpr double horizon = 0.45, green = -10, yellow = 25, colourful = 45;
  const auto bent = [](double light) {
    return light > 0.008856 ? std::cbrt(light) : 7.787 * light + 16 / 116.;
  };
  double warm = 0, lightness = 0, count = 0;
  for (size_t pixel = size_t(m_picture.height * horizon) * m_picture.width; pixel < m_is.size(); ++pixel) {
    if (m_is[pixel]) continue;
    const uint8_t* rgb = &m_picture.rgba[pixel * 4];
    const double r = linear(rgb[0]), g = linear(rgb[1]), b = linear(rgb[2]);
    const double x = bent(0.434 * r + 0.376 * g + 0.190 * b), y = bent(0.213 * r + 0.715 * g + 0.072 * b),
                 z = bent(0.018 * r + 0.109 * g + 0.873 * b);
    const double redness = 500 * (x - y), yellowness = 200 * (y - z);
    warm += redness > green && yellowness > yellow && std::hypot(redness, yellowness) > colourful;
    lightness += 116 * y - 16;
    ++count;
  }
  return {warm / count, lightness / count};
}
}  // namespace DevTools
