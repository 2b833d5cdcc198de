#include "engine/formats/png.h"

#include <png.h>
#include <stdexcept>

namespace {
[[noreturn]] void fail(const std::filesystem::path& file, const png_image& image) {
  throw std::runtime_error(file.string() + ": " + image.message);
}
}  // namespace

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
