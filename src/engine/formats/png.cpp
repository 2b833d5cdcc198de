#include "engine/formats/png.h"

#include <algorithm>
#include <cmath>
#include <png.h>
#include <stdexcept>

namespace {
[[noreturn]] void fail(const std::filesystem::path& file, const png_image& image) {
  throw std::runtime_error(file.string() + ": " + image.message);
}

// One line of pixels, `step` bytes apart, as a line of another length.
struct Line {
  const uint8_t* from;
  int length, step;

  // The mean of one channel over a stretch of it.
  uint8_t mean(float start, float end, int channel) const {
    float sum = 0;
    for (int i = int(start); i < length && float(i) < end; ++i) {
      const float covered = std::min(end, float(i + 1)) - std::max(start, float(i));
      sum += covered * from[i * step + channel];
    }
    return uint8_t(std::lround(sum / (end - start)));
  }
};
}  // namespace

Pixels smaller(Pixels all, float share) {
  if (share >= 1) return all;
  const auto scaled = [share](int length) { return std::max(1, int(std::lround(float(length) * share))); };
  Pixels slim(scaled(all.width), all.height), result(slim.width, scaled(all.height));
  const float wide = float(all.width) / float(slim.width), high = float(all.height) / float(result.height);
  for (int y = 0; y < slim.height; ++y) {
    const Line row{all.row(y), all.width, 4};
    for (int i = 0; i < slim.width * 4; ++i)
      slim.row(y)[i] = row.mean(float(i / 4) * wide, float(i / 4 + 1) * wide, i % 4);
  }
  for (int i = 0; i < slim.width * 4; ++i) {
    const Line column{slim.row(0) + i, slim.height, slim.width * 4};
    for (int y = 0; y < result.height; ++y)
      result.row(y)[i] = column.mean(float(y) * high, float(y + 1) * high, 0);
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
