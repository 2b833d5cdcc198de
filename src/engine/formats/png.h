#pragma once
#include <cstdint>
#include <filesystem>
#include <vector>

// An image in memory. Rows begin at the top. Each pixel has four bytes: red, green, blue and opacity.
struct Pixels {
  int width = 0, height = 0;
  std::vector<uint8_t> rgba;

  Pixels() = default;
  Pixels(int w, int h) : width(w), height(h), rgba(size_t(w) * h * 4) {}
  uint8_t* row(int y) { return &rgba[size_t(y) * width * 4]; }
  const uint8_t* row(int y) const { return &rgba[size_t(y) * width * 4]; }
};

// Returns the image with `share` times its width and height, but never enlarges it.
Pixels scaledDown(Pixels, float share);

// Reads a PNG file. Like writePng(), it throws an error with the name of the file if that fails.
Pixels readPng(const std::filesystem::path&);
void writePng(const std::filesystem::path&, const Pixels&);
