#include "devtools/silhouette.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "engine/loop/script.h"
#include "engine/motion/model.h"
#include "engine/scene/scene.h"

namespace DebugView {
namespace {
double linear(uint8_t value) { return std::pow(value / 255., 2.2); }

// A colour in the CIELAB colour space, where equal distances look equally different.
struct SeenColour {
  double lightness, redness, yellowness;
};

SeenColour seenColour(const std::array<double, 3>& rgb) {
  const auto bent = [](double light) {
    return light > 0.008856 ? std::cbrt(light) : 7.787 * light + 16 / 116.;
  };
  const auto [r, g, b] = rgb;
  const double x = bent(0.434 * r + 0.376 * g + 0.190 * b), y = bent(0.213 * r + 0.715 * g + 0.072 * b),
               z = bent(0.018 * r + 0.109 * g + 0.873 * b);
  return {116 * y - 16, 500 * (x - y), 200 * (y - z)};
}

double distance(const SeenColour& a, const SeenColour& b) {
  return std::hypot(a.lightness - b.lightness, a.redness - b.redness, a.yellowness - b.yellowness);
}
}  // namespace

Picture& requireGameRenderer(Script& script) {
  const auto picture = script.scene().root().findHere<Picture>();
  if (!picture) throw std::runtime_error("this command needs a window: start the game without --headless");
  return *picture;
}

// Finds the pixels that show these objects: draws the objects in black and then in white, and compares. Asks
// for the best quality, because on slow machines the game would draw at a lower resolution.
Silhouette::Silhouette(Picture& picture, const std::vector<SceneObject*>& who)
    : m_picture(picture.drawToPixels(true)) {
  constexpr int change = 24;
  std::vector<Ref<Model>> models;
  for (SceneObject* object : who)
    std::ranges::copy(object->findAllWithin<Model>(), std::back_inserter(models));
  std::vector<std::pair<std::shared_ptr<Material>, Looks>> own;
  const auto black = std::make_shared<Material>();
  black->tint = {0, 0, 0, 1};
  // All other shaders can mirror a bright window, which would be white in both drawings.
  black->shader = Shader::SeeThrough;
  const auto painted = [&](float flash) {
    for (auto& model : models) {
      model->material = black;
      model->looks = {.flash = flash};
    }
    return picture.drawToPixels(true);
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

// The contrast is the distance of the colours on both sides of the outline, as the eye sees them from a
// distance: means of small squares, on a screen that reflects light from the room.
double Silhouette::contrast() const {
  constexpr double glare = 0.05;  // how bright black looks on the screen; white: 1
  // Squares with fewer pixels than this of the figure, or of the background, are left out.
  constexpr int least = 8;
  const int cell = std::max(m_picture.width / 36, 4);
  std::vector<double> contrasts;
  for (int top = 0; top + cell <= m_picture.height; top += cell) {
    for (int left = 0; left + cell <= m_picture.width; left += cell) {
      std::array<std::array<double, 3>, 2> means{};
      std::array<int, 2> counts{};
      for (int i = 0; i < cell * cell; ++i) {
        const size_t pixel = size_t((top + i / cell) * m_picture.width + left + i % cell);
        ++counts[m_is[pixel]];
        for (size_t c = 0; c < 3; ++c) means[m_is[pixel]][c] += linear(m_picture.rgba[pixel * 4 + c]);
      }
      if (std::min(counts[0], counts[1]) < least) continue;
      for (size_t side = 0; side < 2; ++side) {
        for (double& mean : means[side]) mean = (mean / counts[side] + glare) / (1 + glare);
      }
      contrasts.push_back(distance(seenColour(means[0]), seenColour(means[1])));
    }
  }
  if (contrasts.empty()) return 0;
  std::ranges::sort(contrasts);
  return contrasts[contrasts.size() / 2];
}

Silhouette::GroundColours Silhouette::measureGroundColours() const {
  constexpr double horizon = 0.45, green = -10, yellow = 25, colourful = 45;
  double warm = 0, lightness = 0, count = 0;
  for (size_t pixel = size_t(m_picture.height * horizon) * m_picture.width; pixel < m_is.size(); ++pixel) {
    if (m_is[pixel]) continue;
    const uint8_t* rgb = &m_picture.rgba[pixel * 4];
    const SeenColour seen = seenColour({linear(rgb[0]), linear(rgb[1]), linear(rgb[2])});
    warm += seen.redness > green && seen.yellowness > yellow &&
            std::hypot(seen.redness, seen.yellowness) > colourful;
    lightness += seen.lightness;
    ++count;
  }
  return {warm / count, lightness / count};
}
}  // namespace DebugView
