#include "engine/formats/png.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <png.h>
#include <stdexcept>
#include <vector>

namespace {
[[noreturn]] void fail(const std::filesystem::path& file, const png_image& image) {
  throw std::runtime_error(file.string() + ": " + image.message);
}

// Calls add(index, weight) for each old pixel that the new pixel covers.
template <class F>
void forEachCovered(int newPixel, float oldPerNew, int length, F add) {
  const float start = float(newPixel) * oldPerNew, end = float(newPixel + 1) * oldPerNew;
  for (int i = int(start); i < length && float(i) < end; ++i)
    add(i, (std::min(end, float(i + 1)) - std::max(start, float(i))) / oldPerNew);
}
}  // namespace

Pixels scaledDown(Pixels all, float share) {
  if (share >= 1) return all;
  const auto scaled = [share](int length) { return std::max(1, int(std::lround(float(length) * share))); };
  Pixels result(scaled(all.width), scaled(all.height));
  const float wide = float(all.width) / float(result.width), high = float(all.height) / float(result.height);
  std::vector<float> line(size_t(all.width) * 4);
  for (int y = 0; y < result.height; ++y) {
    std::ranges::fill(line, 0.0f);
    forEachCovered(y, high, all.height, [&](int from, float part) {
      const uint8_t* row = all.row(from);
      for (size_t i = 0; i < line.size(); ++i) line[i] += part * float(row[i]);
    });
    uint8_t* to = result.row(y);
    for (int x = 0; x < result.width; ++x, to += 4) {
      // Begin with 0.5, so that the result is rounded, not cut off.
      std::array<float, 4> mean{0.5f, 0.5f, 0.5f, 0.5f};
      forEachCovered(x, wide, all.width, [&](int from, float part) {
        for (size_t i = 0; i < 4; ++i) mean[i] += part * line[size_t(from) * 4 + i];
      });
      for (size_t i = 0; i < 4; ++i) to[i] = uint8_t(mean[i]);
    }
  }
  return result;
}

Pixels readPng(const std::filesystem::path& file) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_file(&image, file.c_str())) fail(file, image);
  image.format = PNG_FORMAT_RGBA;
  Pixels pixels(int(image.width), int(image.height));
  if (!png_image_finish_read(&image, nullptr, pixels.rgba.data(), 0, nullptr)) fail(file, image);
  return pixels;
}

void writePng(const std::filesystem::path& file, const Pixels& pixels) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = unsigned(pixels.width);
  image.height = unsigned(pixels.height);
  image.format = PNG_FORMAT_RGBA;
  if (!png_image_write_to_file(&image, file.c_str(), 0, pixels.rgba.data(), 0, nullptr)) fail(file, image);
}
